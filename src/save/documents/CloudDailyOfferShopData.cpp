#include "save/documents/CloudDailyOfferShopData.h"
#include "save/backend/NakamaManager.h"
#include "store/Preferences.h"
#include "store/SaveStore.h"

void DailyOfferShopInfo::Describe(Description& offer) {
    offer.Fields<&DailyOfferShopInfo::rewardType, &DailyOfferShopInfo::amount, &DailyOfferShopInfo::priceType,
                 &DailyOfferShopInfo::price, &DailyOfferShopInfo::id, &DailyOfferShopInfo::isCollected>();
}

void CloudDailyOfferShopData::Describe(Description& offers) {
    offers.FieldNamed<&CloudDailyOfferShopData::DailyOffers>("df_s_d");
    offers.FieldNamed<&CloudDailyOfferShopData::RefreshCount>("df_r_d");
}

void CloudDailyOfferShopData::BringIntoRange() {
    std::erase_if(DailyOffers, [](const DailyOfferShopInfo& offer) { return offer.amount <= 0 || offer.price < 0; });
    RefreshCount = std::max(RefreshCount, 0);
}

void CloudDailyOfferShopData::UpdateLocalData() {
    constexpr const char *oldOffersKey = "daily_offer_shop", *oldCountKey = "refresh_active_daily_offer_shop";
    const bool hasOffers = SaveStore::Exists(oldOffersKey);
    const int count = Preferences::GetInt(oldCountKey);
    if (!hasOffers && count <= 0) return;

    if (hasOffers) DailyOffers = SaveStore::Load<std::vector<DailyOfferShopInfo>>(oldOffersKey);
    if (count > 0) RefreshCount = count;
    BringIntoRange();
    NakamaManager::SaveNow(*this);
    SaveStore::Delete(oldOffersKey);
    if (count > 0) Preferences::Delete(oldCountKey);
}

void CloudDailyOfferShopData::SaveData(std::vector<DailyOfferShopInfo> infos) {
    DailyOffers = std::move(infos);
    Save();
}

void CloudDailyOfferShopData::Collected(int index) {
    if (index < 0 || index >= std::ssize(DailyOffers)) return;
    DailyOffers[static_cast<size_t>(index)].isCollected = true;
    Save();
}

int CloudDailyOfferShopData::GetCompletedCount() const {
    return static_cast<int>(std::ranges::count_if(DailyOffers, &DailyOfferShopInfo::isCollected));
}

void CloudDailyOfferShopData::UpdateRefreshCount(int count) {
    RefreshCount = count;
    Save();
}
