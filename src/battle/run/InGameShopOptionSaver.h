#pragma once
#include "battle/shop/InGameUnitPurchaseInfo.h"
#include "config/level/Direction.h"

// A slot of the run's shop as it is kept.
struct InGameShopOptionSaveItemInfo {
    static void Describe(Description& offer);
    InGameUnitPurchaseInfo PurchaseInfo() const { return {purchaseResourceType, std::max(cost, 0), isLucky}; }

    int id = 0;  // of its kind; 0: the slot is empty
    std::vector<Direction> tailDirections;
    int level = 1;
    bool isLocked = false;
    bool isLucky = false;  // its price has been lowered
    bool isDue = false;    // the next shop brings a new one
    ResourceType purchaseResourceType = ResourceType::None;
    int cost = 0;
};

// Keeps the shop's offers and the count of rerolls for an unfinished run.
class InGameShopOptionSaver {
public:
    void Load();
    void SaveShopOptionItems();
    int GetReRollCount() const { return _reRollCount; }

    std::vector<InGameShopOptionSaveItemInfo> inGameShopOptionSaveItemInfos;  // one a slot

private:
    int _reRollCount = 0;
};
