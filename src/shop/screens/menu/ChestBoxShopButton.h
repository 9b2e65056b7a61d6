#pragma once
#include "shop/screens/menu/ShopButton.h"

class ChestBoxData;

// What all chests of the shop show: which rarities they hold, a list of the chances, and a button for an ad.
class ChestButtonBase : public ShopButton {
public:
    static void Describe(Description& shopButton);
    void Setup() override;

    Ref<ChestBoxData> chestBoxData;

protected:
    void OnWake() override;
    virtual void OnAdsButtonClick() = 0;
    int CardCount(int amount) const;  // with what an artifact adds

    Ref<Button> _adsButton;

private:
    void OnClickQueryButton();

    Ref<Label> _messageText;
    Ref<Button> _queryButton;
};

// A chest that opens for a key, else for gems; for an ad once in a while; and once for nothing, for new players.
class ChestBoxShopButton : public ChestButtonBase {
public:
    static void Describe(Description& shopButton);
    void Offer(ChestBoxData& chest);  // becomes the button of that chest
    void CheckUpgradeAvailable() override;
    bool IsAlertActive() const override;
    void OnVisible() override;
    ShopOrder MakeOrder() override;

private:
    void OnButtonClick() override { onClick.Raise(MakeOrder()); }
    void OnAdsButtonClick() override;
    Transaction::PlacementType GetPlacementType() const override;
    bool HasAdsButton() const;
    bool IsAdReady() const;

    Ref<Label> _amountText;
    Ref<SceneObject> _adsHolder;  // of the ad's button and its countdown
};

// The best chest, in a small and a big pack for gems. Who can't pay the small one may watch an ad for it now and then.
class SGradeSuppliesChestBoxButton : public ChestButtonBase {
public:
    static void Describe(Description& shopButton);
    void CheckUpgradeAvailable() override;

private:
    void OnWake() override;
    void OnButtonClick() override { OpenChestBox(true, false); }
    void OnAdsButtonClick() override { OpenChestBox(true, true); }
    void OnOtherButtonClick() { OpenChestBox(false, false); }
    void OpenChestBox(bool isMain, bool isAds);
    void OnOpened(bool isMain, bool isAds);
    void UpdateCounters();
    static void ShowPack(Button& buyButton, SceneObject& alert, float price);
    std::string AmountText(Vector amount) const;

    Vector _mainAmount, _otherAmount;  // y cards; x is only added to the label
    Ref<Button> _otherBuyButton;
    Ref<Label> _specialRewardText, _sGradeSuppliesText, _mainAmountText, _otherAmountText;
    Ref<SceneObject> _specialLock, _sGradeLock;    // while the player has no tower of that rarity: no chest holds one
    Ref<SceneObject> _otherAlertTracker, _adHint;  // the hint: while today's ad is left
};
