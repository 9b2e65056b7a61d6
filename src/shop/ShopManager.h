#pragma once
#include "core/Singletons.h"
#include "shop/ShopData.h"
#include "toolkit/Callback.h"
#include "toolkit/studio/Transaction.h"

// Ads that are counted, over all runs of the game, until so many have been watched. Then the next round begins.
struct AdRound {
    int Watched() const;
    bool IsAtLastAd() const { return Watched() == length - 1; }

    std::string saveDataKey;  // in the preferences; empty: nothing is counted
    int length = 1;
};

// How long a product can't be had again after it was taken for an ad or for nothing.
struct ProductRest {
    std::string saveKey;  // of the countdown that shows it; empty: no rest
    int seconds = 0;
};

// What one press in the shop asks for: these goods for this price. It keeps all it needs, so that an ad which ends
// later still pays what was pressed.
struct ShopOrder {
    static ShopOrder Of(const ShopProductData& product);  // for its main price

    ShopButtonId buttonId = ShopButtonId::None;
    ShopResourceType priceType = ShopResourceType::None;
    float price = 0;
    std::vector<ShopRewardInfo> rewards;
    Transaction::PlacementType placement = Transaction::PlacementType::shop;
    std::string adPlacement;  // empty: that of its button
    Ref<SceneObject> from;    // where the goods fly from,
    int spawnAmount = 0;      // as so many icons
    AdRound adRound;          // that its ad counts for
    ProductRest rest;         // begins when it is paid
    bool isFullFree = false;  // the one time that its product costs nothing
    Callback<> onComplete;    // once it is paid and granted
};

// The shop's till. An order is either paid and granted whole, or nothing changes.
class ShopManager : public Singleton<ShopManager> {
public:
    static ResourceType GetResourceType(ShopResourceType type);  // None for what is no currency
    static bool IsAmountAvailable(ShopResourceType priceType, float amount);
    static int WholePrice(float price);
    static std::string AdPlacementOf(ShopButtonId id);
    static bool FullFreeActive(ShopButtonId id);  // its one free time is still to come

    void OnShopButtonClick(const ShopOrder& order);
    // Only the last ad of the order's round pays for it; the others are only counted.
    void ShowAdOfRound(const ShopOrder& order, const Callback<>& onCounted);
    // The shop takes no orders until it is over.
    void ShowAd(const std::string& placement, const Callback<>& onWatched);

    Event<ResourceType> OnShortageEvent;
    Event<bool> OnProcessingOverplayEvent;  // it waits for an ad, or no longer

private:
    void ProcessingActive(bool isActive);
    void Pay(const ShopOrder& order);
    static void PurchaseComplete(const ShopOrder& order);
    static void CollectRewards(const ShopOrder& order);

    bool _isProcessing = false;
};
