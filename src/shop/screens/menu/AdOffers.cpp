#include "shop/screens/menu/AdOffers.h"
#include "core/EventDispatcher.h"
#include "core/TimeCounter.h"
#include "services/AdInterstitialConfig.h"
#include "services/GameEventManager.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

void SpecialCoinButton::Describe(Description& shopButton) {
    ShopButton::Describe(shopButton);
    shopButton.Fields<&SpecialCoinButton::_perAdRewardAmount, &SpecialCoinButton::_specialRewardAmount,
                      &SpecialCoinButton::_watchAdLimit, &SpecialCoinButton::_perAdSpwanCount,
                      &SpecialCoinButton::_specialtotalRewardSpwanCount, &SpecialCoinButton::_saveDataKey,
                      &SpecialCoinButton::_messageKey>();
    shopButton.Required<&SpecialCoinButton::_messageText, &SpecialCoinButton::_amountText,
                        &SpecialCoinButton::_watchAdText, &SpecialCoinButton::_watchAdProgress>();
}

void SpecialCoinButton::CheckUpgradeAvailable() {
    ShopButton::CheckUpgradeAvailable();
    _messageText->text = Translated(_messageKey, {VNTExtension::ToStringShort(_perAdRewardAmount)});
    _amountText->text = Text(_specialRewardAmount);
    const int watched = Round().Watched();
    _watchAdText->text = Text(watched, "/", _watchAdLimit);
    _watchAdProgress->Set(static_cast<float>(watched) / static_cast<float>(_watchAdLimit));
    if (_alertTracker) _alertTracker->SetActive(!IsWaiting());
}

ShopOrder SpecialCoinButton::MakeOrder() {
    ShopOrder order = ShopButton::MakeOrder();
    order.adRound = Round();
    const bool isLast = order.adRound.IsAtLastAd();
    order.rewards.at(0).amount = _perAdRewardAmount + (isLast ? _specialRewardAmount : 0);
    order.spawnAmount = isLast ? _specialtotalRewardSpwanCount : _perAdSpwanCount;
    return order;
}

Transaction::PlacementType SpecialCoinButton::GetPlacementType() const {
    return Transaction::PlacementType::shop_special_coin_rv;
}

void ShopAdsButton::Describe(Description& adsButton) {
    adsButton.Required<&ShopAdsButton::_button, &ShopAdsButton::_shopButton, &ShopAdsButton::_timeCounter,
                       &ShopAdsButton::_timerHolder, &ShopAdsButton::_adsCountText, &ShopAdsButton::_adsLimitText,
                       &ShopAdsButton::_reward>();
    adsButton.Fields<&ShopAdsButton::_saveDataKey, &ShopAdsButton::_adsLimit>();
}

void ShopAdsButton::OnWake() {
    _button->OnClickEvent.Add<&ShopAdsButton::OnButtonClick>(this);
    _timeCounter->OnEndEvent.Add<&ShopAdsButton::Show>(this);
}

void ShopAdsButton::OnEnable() {
    _timeCounter->LoadTime();
    _timeCounter->UpdateTimer(true);
    Show();
}

void ShopAdsButton::Show() {
    if (const ShopInfo* reward = _shopButton->data->Reward()) _reward->Setup(*reward, _shopButton->data->Icon());
    _adsLimitText->text = Translated("Shop.WatchAds", {_adsLimit});
    _adsCountText->text = Formatted("({0}/{1})", {AdsCount(), _adsLimit});
    _button->Object().SetActive(_timeCounter->IsComplete());
    _timerHolder->SetActive(!_timeCounter->IsComplete());
}

void ShopAdsButton::OnButtonClick() {
    ShopOrder order = _shopButton->MakeOrder();
    order.priceType = ShopResourceType::Ads;
    order.adPlacement = GameEventManager::_shop_ad + _saveDataKey;
    order.adRound = Round();
    order.rest = {_timeCounter->saveKey, _timeCounter->seconds};
    order.from = _reward->Object();
    order.onComplete = {this, [this] { PurchaseComplete(); }};
    ShopManager::Instance().ShowAdOfRound(order, {this, [this] { Show(); }});
}

void ShopAdsButton::PurchaseComplete() {
    _timeCounter->LoadTime();
    _timeCounter->UpdateTimer(true);
    Show();
}

Transaction::PlacementType NoAdsShopButton::GetPlacementType() const {
    return Transaction::PlacementType::no_ad_gift_in_shop;
}

void AdGiftItemInShop::Describe(Description& item) {
    item.Required<&AdGiftItemInShop::_buyBtn, &AdGiftItemInShop::_offer, &AdGiftItemInShop::_activated,
                  &AdGiftItemInShop::_grayscaleImage, &AdGiftItemInShop::_reward>();
}

void AdGiftItemInShop::OnStart() {
    EventDispatcher::Of<OnNoAdStageChangeEvent>().Add<&AdGiftItemInShop::Show>(this);
    if (const ShopInfo* gift = _buyBtn->data->Reward()) _reward->Setup(*gift, _buyBtn->data->Icon());
    Show();
}

void AdGiftItemInShop::Show() {
    const bool isTaken = AdInterstitialConfig::IsNoAd();
    _offer->SetActive(!isTaken);
    _activated->SetActive(isTaken);
    _grayscaleImage->isGrey = isTaken;
}

void ShopRewardUI::Describe(Description& entry) { entry.Required<&ShopRewardUI::_icon, &ShopRewardUI::_amountText>(); }

void ShopRewardUI::Setup(const ShopInfo& info, Sprite* sprite) {
    if (sprite) _icon->sprite = sprite;
    _amountText->Object().SetActive(!info.IsAmountHide());
    const int extra = info.resourceType == ShopResourceType::EpicChestBox ? 2 : 0;
    _amountText->text = VNTExtension::ToStringShort(info.Amount() + extra);
}
