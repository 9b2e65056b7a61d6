#include "units/data/PlacableDataContainer.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/data/UnitData.h"

void PlacableDataContainer::Describe(Description& container) {
    container.Fields<&PlacableDataContainer::PlacableItemList>();
}

const Template<PlacableItem>* PlacableDataContainer::GetPlacableItemInDirection(Direction dir) const {
    for (const Template<PlacableItem>& item : PlacableItemList)
        if (item && item->ReferenceDirection == dir) return &item;
    Log::Info("looking for :", Printed(dir));
    return nullptr;
}

std::vector<Ref<UnitData>> PlacableDataContainer::GetAllUnitDataList() const {
    std::vector<Ref<UnitData>> units;
    for (const Template<PlacableItem>& item : PlacableItemList) {
        const UnitBase* unit = item ? item->Get<UnitBase>() : nullptr;
        if (unit) units.emplace_back(unit->UnitData());
        else Log::Error("Unit Data not found!!");
    }
    return units;
}
