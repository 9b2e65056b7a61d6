#include "roster/Roster.h"
#include "roster/PlayerUnitUsageManager.h"
#include "roster/UnitDataManager.h"
#include "roster/UnitStats.h"

void RegisterRoster() { Content::Register<PlayerUnitUsageManager, StatData, UnitDataManager>(); }
