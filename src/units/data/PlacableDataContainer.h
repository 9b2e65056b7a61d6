#pragma once
#include "config/level/Direction.h"

class PlacableItem;
class UnitData;

// Pieces that the shop or the roster knows.
class PlacableDataContainer : public Asset {
public:
    static void Describe(Description& container);
    const Template<PlacableItem>* GetPlacableItemInDirection(Direction dir) const;  // a bouncer by its diagonal
    std::vector<Ref<UnitData>> GetAllUnitDataList() const;

    std::vector<Template<PlacableItem>> PlacableItemList;
};
