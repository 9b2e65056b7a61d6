#pragma once
#include "base/Description.h"
#include "config/ShopResourceType.h"
#include "save/backend/ServerBaseData.h"

// One of the day's offers.
struct DailyOfferShopInfo {
    static void Describe(Description& offer);
    bool operator==(const DailyOfferShopInfo&) const = default;

    ShopResourceType rewardType = ShopResourceType::None;
    int amount = 0;
    ShopResourceType priceType = ShopResourceType::None;
    int price = 0;  // of all of it
    int id = -1;    // of the unit whose cards are offered
    bool isCollected = false;
};

// The day's offers, and how often they may still be drawn anew.
class CloudDailyOfferShopData : public ServerBaseData {
public:
    static void Describe(Description& offers);
    void UpdateLocalData();  // takes over what an older version of the game kept elsewhere
    void SaveData(std::vector<DailyOfferShopInfo> infos);
    void Collected(int index);
    int GetCompletedCount() const;
    void UpdateRefreshCount(int count);
    void ReduceRefreshCount() { UpdateRefreshCount(RefreshCount - 1); }

    std::vector<DailyOfferShopInfo> DailyOffers;
    int RefreshCount = 0;

private:
    void BringIntoRange() override;
};
