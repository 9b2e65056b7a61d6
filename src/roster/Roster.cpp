#include "roster/Roster.h"
#include "assets/Content.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"

void RegisterRoster() { Content::Register<PlayerUnitUsageManager, UnitDataManager>(); }
