#include "shop/ShopManager.h"
#include "base/Numbers.h"
#include "core/TimeCounter.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "services/AdInterstitialConfig.h"
#include "services/AdsSelfManager.h"
#include "shop/PackageTriggerSystem.h"
#include "store/Preferences.h"

constexpr float SecondsBetweenRewards = 0.1f;

int AdRound::Watched() const { return std::clamp(Preferences::GetInt(saveDataKey), 0, length - 1); }

static void CountAd(const AdRound& round) {
    if (!round.saveDataKey.empty()) Preferences::SetInt(round.saveDataKey, (round.Watched() + 1) % round.length);
}

ShopOrder ShopOrder::Of(const ShopProductData& product) {
    return {.buttonId = product.buttonId,
            .priceType = product.priceType,
            .price = product.price,
            .rewards = {product.rewards.begin(), product.rewards.end()},
            .spawnAmount = product.spawnAmount};
}

ResourceType ShopManager::GetResourceType(ShopResourceType type) {
    switch (type) {
    case ShopResourceType::Gems: return ResourceType::Gem_Purple;
    case ShopResourceType::Coin: return ResourceType::Coin_Gold;
    case ShopResourceType::KeyNormalChest: return ResourceType::Key_Small;
    case ShopResourceType::KeyEpicChest: return ResourceType::Key_Large;
    default: return ResourceType::None;
    }
}

bool ShopManager::IsAmountAvailable(ShopResourceType priceType, float amount) {
    if (priceType == ShopResourceType::Cash) return false;
    return static_cast<double>(amount) <= ResourceManager::GetRemainingAmount(GetResourceType(priceType));
}

int ShopManager::WholePrice(float price) { return ToInt(RoundHalfEven(price)); }

std::string ShopManager::AdPlacementOf(ShopButtonId id) {
    return Text(GameEventManager::_shop_ad, "_", LowerCaseName(id));
}

static std::string FullFreeActiveKey(ShopButtonId id) { return LowerCaseName(id) + "_full_free_active"; }

bool ShopManager::FullFreeActive(ShopButtonId id) { return Preferences::GetInt(FullFreeActiveKey(id), 1) == 1; }

static bool EndsAds(const ShopOrder& order) {
    return std::ranges::count(order.rewards, ShopResourceType::NoAds, &ShopInfo::resourceType) > 0;
}

static bool CanBeHad(const ShopOrder& order) {
    if (order.isFullFree && !ShopManager::FullFreeActive(order.buttonId)) return false;
    if (EndsAds(order)) return !AdInterstitialConfig::IsNoAd();
    return std::ranges::any_of(order.rewards,
                               [](const ShopRewardInfo& reward) { return RewardManager::Grants(reward); });
}

void ShopManager::OnShopButtonClick(const ShopOrder& order) {
    if (_isProcessing || !CanBeHad(order)) return;
    switch (order.priceType) {
    case ShopResourceType::Ads:
        return ShowAd(order.adPlacement.empty() ? AdPlacementOf(order.buttonId) : order.adPlacement,
                      {this, [order] { PurchaseComplete(order); }});
    case ShopResourceType::Free:
    case ShopResourceType::Cash: return PurchaseComplete(order);
    default: return Pay(order);
    }
}

void ShopManager::ShowAdOfRound(const ShopOrder& order, const Callback<>& onCounted) {
    if (order.adRound.IsAtLastAd()) return OnShopButtonClick(order);
    const auto count = [round = order.adRound, onCounted] {
        CountAd(round);
        onCounted();
    };
    ShowAd(order.adPlacement, {this, count});
}

void ShopManager::ShowAd(const std::string& placement, const Callback<>& onWatched) {
    if (_isProcessing) return;
    ProcessingActive(true);
    const auto onDone = [this, onWatched](bool isWatched) {
        ProcessingActive(false);
        if (isWatched) onWatched();
    };
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, {this, onDone}, placement);
}

void ShopManager::ProcessingActive(bool isActive) {
    _isProcessing = isActive;
    OnProcessingOverplayEvent.Raise(isActive);
}

void ShopManager::Pay(const ShopOrder& order) {
    const ResourceType currency = GetResourceType(order.priceType);
    if (currency == ResourceType::None || order.price < 0) return;
    if (!IsAmountAvailable(order.priceType, order.price)) {
        OnShortageEvent.Raise(currency);
        return PackageTriggerSystem::Instance().OnResourceShortage(currency);
    }
    if (const int price = WholePrice(order.price); price > 0)
        ResourceManager::SubtractResource(currency, price, order.placement);
    PurchaseComplete(order);
}

static StatEnum StatOf(ShopButtonId product) {
    switch (product) {
    case ShopButtonId::StackOfCoins:
    case ShopButtonId::BagOfCoins:
    case ShopButtonId::ChestOfCoins:
    case ShopButtonId::MonkCommanderCard:
    case ShopButtonId::MechanicCommanderCard:
    case ShopButtonId::CyborgCommanderCard: return StatEnum::ShopPurchaseCount;
    case ShopButtonId::NormalChestBox:
    case ShopButtonId::EpicChestBox: return StatEnum::ShopChestOpenCount;
    default: return StatEnum::None;
    }
}

void ShopManager::PurchaseComplete(const ShopOrder& order) {
    if (const StatEnum stat = StatOf(order.buttonId); stat != StatEnum::None)
        NakamaManager::GetData<CloudStatsData>().AddStatInt(stat, 1, true);
    CountAd(order.adRound);
    if (!order.rest.saveKey.empty()) TimeCounter::Begin(order.rest.saveKey, order.rest.seconds);
    if (order.isFullFree) Preferences::SetInt(FullFreeActiveKey(order.buttonId), 0);
    CollectRewards(order);
    if (order.buttonId != ShopButtonId::None)
        StudioHelper::DesignEvent("main_shop", {.Key1 = "purchase_complete", .Key2 = LowerCaseName(order.buttonId)});
    order.onComplete();
}

void ShopManager::CollectRewards(const ShopOrder& order) {
    float delay = 0;
    for (const ShopRewardInfo& reward : order.rewards) {
        RewardManager::AddReward(reward, order.from, order.spawnAmount, order.placement, delay);
        delay += SecondsBetweenRewards;
    }
    if (EndsAds(order)) AdInterstitialConfig::SetNoAd();
}
