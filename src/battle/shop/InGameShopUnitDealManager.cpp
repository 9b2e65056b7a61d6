#include "battle/shop/InGameShopUnitDealManager.h"
#include "base/Numbers.h"
#include "battle/WaveManager.h"
#include "battle/shop/InGameShopBestItemSelector.h"
#include "battle/shop/InGameShopConfig.h"
#include "battle/shop/InGameShopLogic.h"
#include "config/MasterConfig.h"
#include "rewards/ResourceManager.h"
#include "services/AdsSelfManager.h"
#include "toolkit/UniqueKey.h"
#include "toolkit/VNTExtension.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"

int InGameShopUnitDealManager::UnitPlaceOnGridCount(int unitId) const {
    const int* count = _unitIdToGridPlacementCount.Find(unitId);
    return count ? *count : 0;
}

void InGameShopUnitDealManager::Keep(RunRecord& run) {
    using Deals = InGameShopUnitDealManager;
    run.Fields<&Deals::_unitIdToGridPlacementCount, &Deals::_tierTwo, &Deals::_tierFour, &Deals::_lastTailDirection>(
        *this);
}

InGameUnitPurchaseInfo InGameShopUnitDealManager::GetPlaceableItemPrice(const PlacableItem& piece) const {
    if (piece.blockType != BlockType::Unit) return InItUnitPurchaseInfo(piece, piece.DiscountedPrice());
    // The factor has the few digits of a float: 10 coins and 30 % more are 12.
    const float rise =
        1 + static_cast<float>(InGameUnitPriceConfig::Instance().towerAmountIncreasePercentPerPurchase) / 100;
    const double price =
        piece.Price * std::pow(static_cast<double>(rise), UnitPlaceOnGridCount(piece.UniqueKey()->UniqueId()));
    return InItUnitPurchaseInfo(piece, piece.GetDiscountPrice(ToInt(price)));
}

InGameUnitPurchaseInfo InGameShopUnitDealManager::InItUnitPurchaseInfo(const PlacableItem& piece,
                                                                       int currentPrice) const {
    const int level = piece.MergableItem ? piece.MergableItem->Level() : 1;
    if (level == _tierTwo.MergeLevel) {
        StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_place_item_with_rv);
        return {};
    }
    if (level == _tierFour.MergeLevel)
        return {.ResourceType = ResourceType::Gem_Purple, .Cost = piece.Price * 8 / 10 + 2};
    return {.ResourceType = ResourceType::InGameCurrency, .Cost = currentPrice};
}

bool InGameShopUnitDealManager::IsLockUnitAvailableWithAd() {
    const auto& config = InGameUnitPriceConfig::Instance();
    return MasterConfig::IsChapterAndStageConditionMet(config.unitLockChapterIndex, config.unitLockLevelIndex) &&
           !WaveManager::Instance()->IsLastWave();
}

Direction InGameShopUnitDealManager::GetUnitTailDirectionForBallDirection(Direction ballDirection) {
    const bool isFirst = Random::Value() > 0.5f;
    switch (ballDirection) {
    case Direction::Up:
    case Direction::Down: return isFirst ? Direction::Right : Direction::Left;
    case Direction::Right:
    case Direction::Left: return isFirst ? Direction::Up : Direction::Down;
    default: return Direction::Down;
    }
}

bool InGameShopUnitDealManager::IsTierTwoUnitAvailable() const {
    const auto& config = InGameUnitPriceConfig::Instance();
    return IsAvailable(_tierTwo.SpawnProgress - config.tierTwoUnitSpawnThreshold,
                       config.tierTwoPurchaseWithAdChancePercentage, config.tierTwoAvailableChapterIndex,
                       config.tierTwoAvailableStageIndex);
}

bool InGameShopUnitDealManager::IsTierFourUnitAvailable() const {
    const auto& config = InGameUnitPriceConfig::Instance();
    return IsAvailable(_tierFour.SpawnProgress - config.tierFourUnitSpawnThreshold,
                       config.tierFourPurchaseWithHardCurrencyChancePercentage, config.tierFourAvailableChapterIndex,
                       config.tierFourAvailableStageIndex);
}

bool InGameShopUnitDealManager::IsAvailable(int overdue, int chancePercentage, int chapterIndex, int stageIndex) {
    if (ResourceManager::GetRemainingAmount(ResourceType::InGameCurrency) <= 30)
        chancePercentage += (overdue >= 2 ? overdue : 1) * 10;
    const bool isDrawn = static_cast<float>(chancePercentage) > Random::Value() * 100;
    const bool isDue = InGameShopConfig::Instance().isForthOptionAvailable || overdue >= 0;
    return isDrawn && isDue && MasterConfig::IsChapterAndStageConditionMet(chapterIndex, stageIndex);
}

// 1 is an ordinary unit.
int InGameShopUnitDealManager::DrawMergeLevel() {
    const bool isTwo = IsTierTwoUnitAvailable(), isFour = IsTierFourUnitAvailable();
    int level = 1;
    if (isTwo && (!isFour || Random::Value() * 100 > 33)) level = _tierTwo.MergeLevel;
    else if (isFour) level = _tierFour.MergeLevel;
    for (TierDeal* deal : {&_tierTwo, &_tierFour})
        deal->SpawnProgress = deal->MergeLevel == level ? 0 : deal->SpawnProgress + 1;
    return level;
}

// Another one than last time, so that offers suit different parts of the road.
Direction InGameShopUnitDealManager::DrawBallDirection() {
    const auto& path = _inGameShopLogic.GetBallPathDirections();
    if (path.size() <= 2) return SideDirections[Random::Below(4)];
    std::vector<Direction> others = path;
    std::erase(others, _lastTailDirection);
    return VNTExtension::GetRandom(others.empty() ? path : others);
}

PlacableItem* InGameShopUnitDealManager::SpawnUnit() {
    const int level = InGameShopConfig::Instance().isForthOptionAvailable ? 1 : DrawMergeLevel();
    _lastTailDirection = DrawBallDirection();
    if (_inGameShopLogic.GetAvailableUnits().empty()) return nullptr;
    if (level > 1) return SpawnBestUnit(level);
    return &_inGameShopLogic.SpawnUnitWithTail(*VNTExtension::GetRandom(_inGameShopLogic.GetAvailableUnits()),
                                               GetUnitTailDirectionForBallDirection(_lastTailDirection));
}

PlacableItem* InGameShopUnitDealManager::SpawnFourthUnit() {
    const int level = DrawMergeLevel();
    return level > 1 ? SpawnBestUnit(level) : nullptr;
}

PlacableItem* InGameShopUnitDealManager::SpawnBestUnit(int mergeLevel) const {
    const UnitWithTailDirection best = InGameShopBestItemSelector::GetBestUnit(_inGameShopLogic, mergeLevel);
    return best.Unit ? &_inGameShopLogic.SpawnUnitWithTail(*best.Unit, best.TailDirection, mergeLevel) : nullptr;
}
