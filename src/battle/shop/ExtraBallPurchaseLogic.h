#pragma once
#include "config/RewardCells.h"

struct ExtraBallPriceInfo {
    ::ResourceType ResourceType = ::ResourceType::None;
    int Price = 0;
};

// What one more ball costs, by how many were bought before: the run's coins, or gems when those don't suffice.
struct ExtraBallPurchaseLogic {
    static int GetBallPurchasePrice(int purchaseCount, ResourceType kind);
    static ExtraBallPriceInfo GetBallPrice(int purchaseCount);
    // Gems count only once in a run.
    static bool IsResourceAvailableForBallPurchase(int purchaseCount, bool hasPurchasedWithGem);
};
