#pragma once
#include "base/Date.h"
#include "core/Singletons.h"
#include "save/documents/CloudDailyOfferShopData.h"

struct DailyOfferConst;
struct ShopDailyOfferConfig;
struct ShopOrder;

// The offers of the day: one for each slot, drawn by weight from the rows for the player's chapter. Each can be taken
// once. They stay until a countdown runs out, or until the player watches an ad for new ones.
class DailyOfferManager : public Singleton<DailyOfferManager> {
public:
    using Rows = std::vector<const ShopDailyOfferConfig*>;

    void Initialize();
    bool IsActive() const;       // the player's chapter has daily offers
    void UpdateData();           // draws when the countdown is over, or nothing was drawn yet
    double SecondsLeft() const;  // of the countdown

    std::vector<DailyOfferShopInfo> CurrentOffers() const;
    ShopOrder OrderOf(int index);  // for the ShopManager; without goods when the offer is gone
    int RefreshCount() const;      // ads that will still bring new offers
    int RefreshLimit() const;
    void RefreshForAd();

    const Rows& GetConfigsByChapter(int chapterIndex) const;
    std::vector<DailyOfferShopInfo> GetReward() const;  // a draw

    Event<> OnChangeEvent;  // an offer was taken, or all are new

private:
    std::optional<DailyOfferShopInfo> DrawFor(int slot) const;
    void RestTime();
    void RefreshOffer();
    void OnRefreshAdWatched();
    void OnCollected(int index, const DailyOfferShopInfo& offer);
    std::string Round() const;

    const DailyOfferConst* _const = nullptr;
    std::map<int, Rows> _configInfo;  // by the first chapter of their band
    Date _resetTime;
};
