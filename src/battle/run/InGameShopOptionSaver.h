#pragma once
#include "battle/shop/InGameUnitPurchaseInfo.h"
#include "config/level/Direction.h"

// An offer of the run's shop as it is kept, with the price that it came with.
struct InGameShopOptionSaveItemInfo {
    static void Describe(Description& offer);
    InGameUnitPurchaseInfo PurchaseInfo() const { return {isAdAvailable, purchaseResourceType, std::max(cost, 0)}; }

    int id = 0;  // of its kind; 0: the slot is empty
    std::vector<Direction> tailDirections;
    int level = 1;
    bool isLocked = false;
    bool isAdAvailable = false;
    ResourceType purchaseResourceType = ResourceType::None;
    int cost = 0;
};

// Keeps the shop's offers and the count of rerolls for an unfinished run.
class InGameShopOptionSaver {
public:
    void Load();
    void SaveShopOptionItems();
    void SaveReRollCount();
    int GetReRollCount() const { return _reRollCount; }

    std::vector<InGameShopOptionSaveItemInfo> inGameShopOptionSaveItemInfos;  // one a slot

private:
    int _reRollCount = 0;
};
