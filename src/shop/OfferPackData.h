#pragma once
#include "assets/Content.h"
#include "base/Date.h"
#include "base/Mention.h"
#include "rewards/RewardPackData.h"
#include "save/documents/CloudVIPUserOfferPackData.h"
#include "toolkit/studio/Transaction.h"

// A fixed bundle of rewards that a player can take once: the starter pack, or the pack of a chapter.
class OfferPackData : public Asset {
public:
    static void Describe(Description& pack);
    std::string GetName() const;
    bool IsPurchased() const;
    bool AvailableCheck() const;  // its chapter is reached, and it hasn't been taken

    std::string id;  // saved progress knows it by this
    int unlockChapter = 0;
    Transaction::PlacementType PlacementType = Transaction::PlacementType::shop;
    float price = 0, originalPrice = 0;  // only for its badge: nothing is paid
    Ref<RewardPackData> rewardData;
    Ref<class TemplateFile> buttonPrefab;  // its card in the shop
    bool showInShop = true;
    TextName nameKey;
};

// A pack that stays active for some days after it was taken, and meanwhile has a bundle ready every 24 hours.
class VIPUserPackData : public OfferPackData {
public:
    static void Describe(Description& pack);
    double SecondsLeft() const;  // below 0 while it isn't active
    bool IsActive() const { return SecondsLeft() > 0; }
    int DaysLeft() const;             // begun ones count; all of them while it isn't active
    double SecondsToCollect() const;  // its next bundle
    bool IsNextCollectable() const { return IsActive() && SecondsToCollect() <= 0; }

    int activeDays = 14;
    Ref<RewardPackData> collectableReward;
    VIPPlan saveKey = VIPPlan::monthly;
};

// All offer packs, in the order of the shop.
class OfferPackDataContainer : public Asset {
public:
    static void Describe(Description& container);
    std::vector<Ref<OfferPackData>> OfferPackDataList;
};
