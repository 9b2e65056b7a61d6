#include "units/Units.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/TierData.h"
#include "units/UnitStatBoost.h"

void RegisterUnits() { Content::Register<MergableItem, PlacableItem, TierData, UnitStatBoost>(); }
