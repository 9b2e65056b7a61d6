#pragma once
#include "toolkit/Singletons.h"

class PlacableItem;

// Chooses what the shop between the waves offers, and remembers what the player has on the board.
class InGameShopLogic : public SingletonNonpersistent<InGameShopLogic> {
public:
    void AddPlacedItem(PlacableItem& item);    // it stands on the board and belongs to the player

    std::vector<Ref<PlacableItem>> placedUnitsPlaceableItemList, _placedBouncers;    // in the order in which they came; empty where one is gone
};
