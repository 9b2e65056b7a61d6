#include "units/Units.h"
#include "units/TierData.h"
#include "units/UnitStatBoost.h"

void RegisterUnits() { Content::Register<TierData, UnitStatBoost>(); }
