#pragma once
#include "assets/Content.h"

// What the shop between the waves costs and gives back. Remote values may change some of it when the game starts.
class InGameShopConfig : public Asset {
public:
    static void Describe(Description& config);
    static InGameShopConfig& Instance();

    bool isForthOptionAvailable = false;  // tier deals come only as a fourth offer, from the first reroll on
    int RerollCost = 0;                   // the run's coins
    bool IncreaseRerollCost = false;      // with each reroll of the run, up to a limit
    float RerollCostIncrease = 0;
    int MaxRerollCost = 0;
    float RecycleReturnValuePercent = 0;  // what a sold piece pays back; a share of 1, despite the name
};

// What units cost there, and from which place in the campaign on, and how often, its better deals are offered.
class InGameUnitPriceConfig : public Asset {
public:
    static void Describe(Description& config);
    static InGameUnitPriceConfig& Instance();

    int towerAmountIncreasePercentPerPurchase = 0;         // for each copy that was placed before
    int unitLockChapterIndex = 0, unitLockLevelIndex = 0;  // keeping an offer for the next wave, for an ad
    // Units of merge level 2 for an ad, and of level 4 for gems. So many others come before the next one; then each one
    // more adds 10 percent to its chance.
    int tierTwoUnitSpawnThreshold = 3, tierFourUnitSpawnThreshold = 2;
    int tierTwoPurchaseWithAdChancePercentage = 0;
    int tierTwoAvailableChapterIndex = 0, tierTwoAvailableStageIndex = 0;
    int tierFourPurchaseWithHardCurrencyChancePercentage = 0;
    int tierFourAvailableChapterIndex = 0, tierFourAvailableStageIndex = 0;
};
