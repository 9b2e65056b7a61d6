#include "battle/shop/InGameShopConfig.h"
#include "config/SharedAsset.h"

void InGameShopConfig::Describe(Description& config) {
    config.Fields<&InGameShopConfig::isForthOptionAvailable, &InGameShopConfig::RerollCost,
                  &InGameShopConfig::IncreaseRerollCost, &InGameShopConfig::RerollCostIncrease,
                  &InGameShopConfig::MaxRerollCost, &InGameShopConfig::RecycleReturnValuePercent>();
}
InGameShopConfig& InGameShopConfig::Instance() { return SharedAsset<InGameShopConfig>("battle/shop/InGameShopConfig"); }

void InGameUnitPriceConfig::Describe(Description& config) {
    config.Fields<
        &InGameUnitPriceConfig::towerAmountIncreasePercentPerPurchase, &InGameUnitPriceConfig::unitLockChapterIndex,
        &InGameUnitPriceConfig::unitLockLevelIndex, &InGameUnitPriceConfig::tierTwoUnitSpawnThreshold,
        &InGameUnitPriceConfig::tierFourUnitSpawnThreshold,
        &InGameUnitPriceConfig::tierTwoPurchaseWithAdChancePercentage,
        &InGameUnitPriceConfig::tierTwoAvailableChapterIndex, &InGameUnitPriceConfig::tierTwoAvailableStageIndex,
        &InGameUnitPriceConfig::tierFourPurchaseWithHardCurrencyChancePercentage,
        &InGameUnitPriceConfig::tierFourAvailableChapterIndex, &InGameUnitPriceConfig::tierFourAvailableStageIndex>();
}
InGameUnitPriceConfig& InGameUnitPriceConfig::Instance() {
    return SharedAsset<InGameUnitPriceConfig>("battle/shop/InGameUnitPriceConfig");
}
