#pragma once
#include "base/Event.h"
#include "core/Singletons.h"
#include "shop/ShopData.h"
#include "toolkit/Callback.h"
#include "toolkit/studio/Transaction.h"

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
    Callback<> onComplete;    // once it is paid and granted
};

// The shop's till. An order is either paid and granted whole, or nothing changes.
class ShopManager : public Singleton<ShopManager> {
public:
    static ResourceType GetResourceType(ShopResourceType type);  // None for what is no currency
    static bool IsAmountAvailable(ShopResourceType priceType, float amount);
    static int WholePrice(float price);
    static std::string AdPlacementOf(ShopButtonId id);

    void OnShopButtonClick(const ShopOrder& order);
    // Tells whether it was watched. The shop takes no orders meanwhile.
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
