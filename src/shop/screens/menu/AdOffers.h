#pragma once
#include "base/Mention.h"
#include "shop/screens/menu/ShopButton.h"

class Bar;
class CanvasGroup;

// Gold for an ad, and a bonus with every so many ads.
class SpecialCoinButton : public ShopButton {
public:
    static void Describe(Description& shopButton);
    void CheckUpgradeAvailable() override;
    ShopOrder MakeOrder() override;

private:
    Transaction::PlacementType GetPlacementType() const override;
    AdRound Round() const { return {_saveDataKey, _watchAdLimit}; }

    int _perAdRewardAmount = 0, _specialRewardAmount = 0;
    int _watchAdLimit = 15;
    int _perAdSpwanCount = 5, _specialtotalRewardSpwanCount = 20;  // icons that fly
    std::string _saveDataKey;
    TextName _messageKey;
    Ref<Label> _messageText, _amountText, _watchAdText;
    Ref<Bar> _watchAdProgress;
};

// Gives the product of a shop button for nothing after some ads, and then rests until its countdown is over.
class ShopAdsButton : public Component {
public:
    static void Describe(Description& adsButton);
    int AdsCount() const { return Round().Watched(); }

private:
    void OnWake() override;
    void OnEnable() override;
    void OnButtonClick();
    AdRound Round() const { return {_saveDataKey, _adsLimit}; }
    void PurchaseComplete();
    void Show();

    Ref<Button> _button;
    Ref<ShopButton> _shopButton;
    Ref<TimeCounter> _timeCounter;
    Ref<SceneObject> _timerHolder;
    Ref<Label> _adsCountText, _adsLimitText;
    Ref<class ShopRewardUI> _reward;
    std::string _saveDataKey;
    int _adsLimit = 1;
};

// The pack that ends all ads which come by themselves, with some gems on top. It is only offered where there are such.
class NoAdsShopButton : public ShopButton {
    Transaction::PlacementType GetPlacementType() const override;
};

// Shows that pack as a gift, and as activated once it has been taken.
class AdGiftItemInShop : public Component {
public:
    static void Describe(Description& item);

private:
    void OnStart() override;
    void Show();

    Ref<NoAdsShopButton> _buyBtn;
    Ref<SceneObject> _offer, _activated;
    Ref<Image> _grayscaleImage;
    Ref<class ShopRewardUI> _reward;
};

// One reward of a product: its icon, and how much of it.
class ShopRewardUI : public Component {
public:
    static void Describe(Description& entry);
    void Setup(const ShopInfo& info, Sprite* sprite);

private:
    Ref<Image> _icon;
    Ref<Label> _amountText;
};
