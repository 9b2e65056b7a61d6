#include "units/data/PlacableDataContainer.h"
#include "units/data/TierData.h"
#include "units/data/UnitData.h"

void RegisterUnitData() {
    Content::Register<PlacableDataContainer>();
    Content::Register<TierData>();
    Content::Register<UnitData>();
}
