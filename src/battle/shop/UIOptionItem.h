#pragma once
#include "battle/shop/InGameUnitPurchaseInfo.h"
#include "battle/shop/OfferSlot.h"
#include "toolkit/Callback.h"

class Button;
class CanvasGroup;
class Image;
class Label;

// One slot of the shop: the piece on offer, and how it is paid. The player drags the piece from here onto the board.
// One that he can't afford yet may be locked for the next wave, for an ad.
class UIOptionItem : public OfferSlot {
public:
    static void Describe(Description& slot);

    // Takes the place of what was there.
    void SetupItem(class PlacableItem& newPlacableItem, const InGameUnitPurchaseInfo& info, float delaySeconds = 0);
    void RemoveItem();
    void InItLuckDiscount(bool hasLuck);                          // halves the price of an offer that can be paid
    void Reduce(int price);                                       // for good, whatever becomes of the offer
    void CheckIfPurchasable();                                    // the coins have changed
    void OnLockButtonClick(const Callback<bool>& callback = {});  // told whether the ad was watched
    void Lock();                                                  // it stays until the player can pay it

    bool IsLocked() const { return _isLocked; }
    bool IsLockedRvAvailable() const { return _isLockedRvAvailable; }  // an ad could lock it now
    bool IsPlaceThroughRvPossible() const override {
        return _inGameUnitPurchaseInfo && _inGameUnitPurchaseInfo->IsForAd();
    }
    bool IsPlaceThroughGemPossible() const { return _inGameUnitPurchaseInfo && _inGameUnitPurchaseInfo->IsForGems(); }
    bool IsShortOfGems() const override { return IsPlaceThroughGemPossible() && !CanPay(); }
    int CurrentPrice() const { return _inGameUnitPurchaseInfo ? _inGameUnitPurchaseInfo->Cost : 0; }
    const std::optional<InGameUnitPurchaseInfo>& PurchaseInfo() const { return _inGameUnitPurchaseInfo; }

private:
    void OnStart() override;
    void OnTaken(class PlacableItem& item) override;
    static void Pay(class PlacableItem& item, const InGameUnitPurchaseInfo& info);

    bool CanPay() const;
    bool IsTooDear() const { return _inGameUnitPurchaseInfo->IsForCoins() && !CanPay(); }
    void OnClickLock();
    void OnLockItem();
    void ShowState() const;

    Ref<class UIOptionPanel> UIOptionPanel;
    Ref<SceneObject> _priceHolder, rvHolder;  // the price, or the sign for an ad
    Ref<SceneObject> gemHolder;               // what a price in gems has besides
    Ref<Image> priceIcon;
    Ref<Label> _priceText;
    Ref<SceneObject> luckIcon;
    Ref<CanvasGroup> luckFloaterObject;
    Ref<Button> lockButton;
    Ref<SceneObject> onLockedHolder;

    bool _isLocked = false, _isLockedRvAvailable = false;
    std::optional<InGameUnitPurchaseInfo> _inGameUnitPurchaseInfo;  // none while the slot is empty
};
