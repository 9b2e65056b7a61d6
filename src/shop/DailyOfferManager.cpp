#include "shop/DailyOfferManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ShopTables.h"
#include "core/TimeFetcher.h"
#include "rewards/RewardManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "services/AdsSelfManager.h"
#include "shop/ShopManager.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "toolkit/WeightedDraw.h"
#include "units/data/UnitData.h"

namespace {
constexpr const char* resetTimeKey = "daily_offer_reset_time";
constexpr int IconsOfGoldOffer = 10, IconsOfGemOffer = 3;

CloudDailyOfferShopData& Offers() { return NakamaManager::GetData<CloudDailyOfferShopData>(); }

bool CanBeDrawn(const ShopDailyOfferConfig& row, int slot) {
    if (row.Num.size() < 2 || row.Price.size() < 2 || std::ranges::count(row.Show, slot) == 0) return false;
    return row.RewardType != ShopResourceType::UnitCard ||
           std::ranges::count(UnitDataManager::Instance()->GetUnlockRarity(), row.Parity) > 0;
}

DailyOfferShopInfo OfferOf(const ShopDailyOfferConfig& row) {
    DailyOfferShopInfo offer{.rewardType = row.RewardType, .amount = Random::Between(row.Num[0], row.Num[1])};
    offer.priceType = row.Price[1] == 0 ? ShopResourceType::Free : static_cast<ShopResourceType>(row.Price[0]);
    offer.price = SaturatedProduct(offer.amount, row.Price[1]);
    if (row.RewardType == ShopResourceType::UnitCard)
        offer.id = UnitDataManager::Instance()->FindUnlockUnitByRarity(row.Parity)->ConfigId;
    return offer;
}
}

void DailyOfferManager::Initialize() {
    _const = ConfigManager::GetConfig<DailyOfferConst>();
    _resetTime = SaveStore::Load<Date>(resetTimeKey);
    _configInfo.clear();
    if (const auto* table = ConfigManager::GetConfig<ShopDailyOfferConfigTable>())
        for (const ShopDailyOfferConfig& row : table->Rows()) _configInfo[row.ChapterIndex].push_back(&row);
}

bool DailyOfferManager::IsActive() const {
    return _const && LevelProgressManager::Instance()->CurrentChapterIndex >= _const->ActiveChapter;
}

double DailyOfferManager::SecondsLeft() const {
    return TimeFetcher::TimeLeft(_resetTime, _const->OfferResetTimeSeconds);
}

void DailyOfferManager::UpdateData() {
    if (IsActive() && (SecondsLeft() <= 0 || Offers().DailyOffers.empty())) RestTime();
}

void DailyOfferManager::RestTime() {
    _resetTime = TimeFetcher::UtcNow().Plus(_const->OfferResetTimeSeconds);
    Offers().UpdateRefreshCount(RefreshLimit());
    RefreshOffer();
    SaveStore::Save(resetTimeKey, _resetTime);
}

void DailyOfferManager::RefreshOffer() {
    Offers().SaveData(GetReward());
    OnChangeEvent.Raise();
}

std::vector<DailyOfferShopInfo> DailyOfferManager::CurrentOffers() const { return Offers().DailyOffers; }

ShopOrder DailyOfferManager::OrderOf(int index) {
    if (index < 0 || index >= std::ssize(Offers().DailyOffers)) return {};
    const DailyOfferShopInfo offer = Offers().DailyOffers[static_cast<size_t>(index)];
    if (offer.isCollected) return {};
    return {.priceType = offer.priceType,
            .price = static_cast<float>(offer.price),
            .rewards = {RewardManager::GetRewardInfo(offer)},
            .placement = Transaction::PlacementType::shop_daily_offer,
            .spawnAmount = offer.rewardType == ShopResourceType::Coin ? IconsOfGoldOffer : IconsOfGemOffer,
            .onComplete = {this, [this, index, offer] { OnCollected(index, offer); }}};
}

void DailyOfferManager::OnCollected(int index, const DailyOfferShopInfo& offer) {
    NakamaManager::GetData<CloudStatsData>().AddStatInt(StatEnum::ShopPurchaseCount, 1, true);
    CloudDailyOfferShopData& offers = Offers();
    // The countdown may have brought new ones while an ad ran.
    if (index >= std::ssize(offers.DailyOffers) || offers.DailyOffers[static_cast<size_t>(index)] != offer) return;
    offers.Collected(index);
    if (offers.GetCompletedCount() >= std::ssize(offers.DailyOffers))
        StudioHelper::DesignEvent("main_shop", {.Key1 = "daily_offer", .Key2 = "complete", .Key3 = Round()});
    OnChangeEvent.Raise();
}

int DailyOfferManager::RefreshCount() const { return std::min(Offers().RefreshCount, RefreshLimit()); }

int DailyOfferManager::RefreshLimit() const { return std::max(_const->RefreshTimes, 0); }

std::string DailyOfferManager::Round() const { return Text(RefreshLimit() - RefreshCount() + 1); }

void DailyOfferManager::RefreshForAd() {
    if (RefreshCount() == 0) return;
    ShopManager::Instance().ShowAd(GameEventManager::_shop_daily_offer_refresh,
                                   {this, [this] { OnRefreshAdWatched(); }});
}

void DailyOfferManager::OnRefreshAdWatched() {
    StudioHelper::DesignEvent(
        "main_shop",
        {.Key1 = "daily_offer", .Key2 = "refresh", .Key3 = Round(), .Key4 = Text(Offers().GetCompletedCount())});
    Offers().ReduceRefreshCount();
    RefreshOffer();
}

const DailyOfferManager::Rows& DailyOfferManager::GetConfigsByChapter(int chapterIndex) const {
    static const Rows none;
    if (_configInfo.empty()) return none;
    const auto later = _configInfo.upper_bound(chapterIndex);
    return (later == _configInfo.begin() ? later : std::prev(later))->second;
}

std::optional<DailyOfferShopInfo> DailyOfferManager::DrawFor(int slot) const {
    Rows candidates = GetConfigsByChapter(LevelProgressManager::Instance()->CurrentChapterIndex);
    std::erase_if(candidates, [slot](const ShopDailyOfferConfig* row) { return !CanBeDrawn(*row, slot); });
    const auto* drawn = WeightedDraw(candidates, &ShopDailyOfferConfig::Weight);
    return drawn ? std::optional(OfferOf(**drawn)) : std::nullopt;
}

std::vector<DailyOfferShopInfo> DailyOfferManager::GetReward() const {
    std::vector<DailyOfferShopInfo> offers;
    for (int slot = 1; slot <= _const->ShowCount; ++slot)
        if (const auto offer = DrawFor(slot)) offers.push_back(*offer);
    return offers;
}
