#pragma once
#include "battle/shop/InGameUnitPurchaseInfo.h"
#include "config/level/Direction.h"

// An offer of the run's shop as it is kept.
struct InGameShopOptionSaveItemInfo {
    int id = 0;  // of its kind; 0: the slot is empty
    std::vector<Direction> tailDirections;
    int level = 1;
    bool isLocked = false;
    InGameUnitPurchaseInfo purchaseInfo;
};

// Keeps the shop's offers and the count of rerolls for an unfinished run. It keeps none yet.
struct InGameShopOptionSaver {
    void SaveShopOptionItems() {}
    void SaveReRollCount() {}
    int GetReRollCount() const { return 0; }
    std::vector<InGameShopOptionSaveItemInfo> inGameShopOptionSaveItemInfos;  // one a slot
};
