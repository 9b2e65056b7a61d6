#pragma once
#include "toolkit/Singletons.h"

class OfferPackData;
class VIPUserPackData;
struct IRewardInfo;

// Hands out the offer packs, and the daily bundles of those for VIPs.
class OfferPackManager : public SingletonNonpersistent<OfferPackManager> {
public:
    static void Describe(Description& manager);
    void Init();
    std::vector<Ref<OfferPackData>> ShopPacks() const;  // that the shop offers now

    // These answer whether it was to be had.
    bool PurchaseComplete(const OfferPackData& pack);
    bool CollectReward(const VIPUserPackData& pack, SceneObject* from = nullptr);

    Event<const std::vector<IRewardInfo>&> OnPackRewardShowEvent;  // they are the player's already
    Event<const std::string&> OnPurchaseCompleteEvent;             // with the pack's id
    bool AdvertisedThisSession = false;                            // the VIP menu has come up by itself

private:
    Ref<class OfferPackDataContainer> OfferPackDataContainer;
};
