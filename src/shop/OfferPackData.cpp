#include "shop/OfferPackData.h"
#include "battle/campaign/LevelProgressManager.h"
#include "core/TimeFetcher.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudOfferPackData.h"
#include "toolkit/Texts.h"

void OfferPackData::Describe(Description& pack) {
    pack.Fields<&OfferPackData::id, &OfferPackData::unlockChapter, &OfferPackData::PlacementType, &OfferPackData::price,
                &OfferPackData::originalPrice, &OfferPackData::rewardData, &OfferPackData::buttonPrefab,
                &OfferPackData::showInShop, &OfferPackData::nameKey>();
}

std::string OfferPackData::GetName() const {
    return unlockChapter < 1 ? Translated(nameKey) : Translated(nameKey, {FormatNumber(unlockChapter, "00")});
}

bool OfferPackData::IsPurchased() const { return NakamaManager::GetData<CloudOfferPackData>().IsPurchased(id); }

bool OfferPackData::AvailableCheck() const {
    return LevelProgressManager::Instance()->CurrentChapterIndex >= unlockChapter && !IsPurchased();
}

void VIPUserPackData::Describe(Description& pack) {
    OfferPackData::Describe(pack);
    pack.Fields<&VIPUserPackData::activeDays, &VIPUserPackData::collectableReward, &VIPUserPackData::saveKey>();
}

double VIPUserPackData::SecondsLeft() const {
    const Date taken = NakamaManager::GetData<CloudVIPUserOfferPackData>().GetPurchaseDate(saveKey);
    return activeDays * TimeFetcher::SecondsADay - TimeFetcher::TimeSince(taken);
}

int VIPUserPackData::DaysLeft() const {
    return IsActive() ? ToInt(std::ceil(SecondsLeft() / TimeFetcher::SecondsADay)) : activeDays;
}

double VIPUserPackData::SecondsToCollect() const {
    const Date next = NakamaManager::GetData<CloudVIPUserOfferPackData>().GetNextDate(saveKey);
    return TimeFetcher::TimeLeft(next, TimeFetcher::SecondsADay);
}

void OfferPackDataContainer::Describe(Description& container) {
    container.Fields<&OfferPackDataContainer::OfferPackDataList>();
}
