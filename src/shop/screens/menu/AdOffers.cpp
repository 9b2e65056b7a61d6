#include "shop/screens/menu/AdOffers.h"
#include "assets/Template.h"
#include "core/EventDispatcher.h"
#include "core/TimeCounter.h"
#include "rewards/RewardManager.h"
#include "services/AdInterstitialConfig.h"
#include "services/GameEventManager.h"
#include "store/Preferences.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

constexpr int IconsOfAdGift = 15;

void SpecialCoinButton::Describe(Description& shopButton) {
    ShopButton::Describe(shopButton);
    shopButton.Fields<&SpecialCoinButton::_perAdRewardAmount, &SpecialCoinButton::_specialRewardAmount,
                      &SpecialCoinButton::_watchAdLimit, &SpecialCoinButton::_perAdSpwanCount,
                      &SpecialCoinButton::_specialtotalRewardSpwanCount, &SpecialCoinButton::_saveDataKey,
                      &SpecialCoinButton::_messageKey>();
    shopButton.Required<&SpecialCoinButton::_messageText, &SpecialCoinButton::_amountText,
                        &SpecialCoinButton::_watchAdText, &SpecialCoinButton::_watchAdProgress>();
}

int SpecialCoinButton::WatchedAds() const {
    return std::clamp(Preferences::GetInt(_saveDataKey), 0, _watchAdLimit - 1);
}

void SpecialCoinButton::CheckUpgradeAvailable() {
    ShopButton::CheckUpgradeAvailable();
    _messageText->text = Translated(_messageKey, {VNTExtension::ToStringShort(_perAdRewardAmount)});
    _amountText->text = Text(_specialRewardAmount);
    _watchAdText->text = Text(WatchedAds(), "/", _watchAdLimit);
    _watchAdProgress->Set(static_cast<float>(WatchedAds()) / static_cast<float>(_watchAdLimit));
    if (_alertTracker) _alertTracker->SetActive(!IsWaiting());
}

ShopOrder SpecialCoinButton::MakeOrder() {
    ShopOrder order = ShopButton::MakeOrder();
    const bool isLast = WatchedAds() == _watchAdLimit - 1;
    order.rewards.at(0).amount = _perAdRewardAmount + (isLast ? _specialRewardAmount : 0);
    order.spawnAmount = isLast ? _specialtotalRewardSpwanCount : _perAdSpwanCount;
    return order;
}

void SpecialCoinButton::PurchaseComplete() {
    Preferences::SetInt(_saveDataKey, (WatchedAds() + 1) % _watchAdLimit);
    ShopButton::PurchaseComplete();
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

int ShopAdsButton::AdsCount() const { return std::clamp(Preferences::GetInt(_saveDataKey), 0, _adsLimit - 1); }

void ShopAdsButton::Show() {
    if (const ShopInfo* reward = _shopButton->data->Reward()) _reward->Setup(*reward, _shopButton->data->Icon());
    _adsLimitText->text = Translated("Shop.WatchAds", {_adsLimit});
    _adsCountText->text = Formatted("({0}/{1})", {AdsCount(), _adsLimit});
    _button->Object().SetActive(_timeCounter->IsComplete());
    _timerHolder->SetActive(!_timeCounter->IsComplete());
}

void ShopAdsButton::OnButtonClick() {
    ShopManager::Instance().ShowAd(GameEventManager::_shop_ad + _saveDataKey, {this, [this] { OnAdWatched(); }});
}

void ShopAdsButton::OnAdWatched() {
    if (AdsCount() + 1 < _adsLimit) {
        Preferences::SetInt(_saveDataKey, AdsCount() + 1);
        return Show();
    }
    ShopOrder order = _shopButton->MakeOrder();
    order.priceType = ShopResourceType::Free;
    order.from = _reward->Object();
    order.onComplete = {this, [this] { PurchaseComplete(); }};
    _shopButton->onClick.Raise(order);
}

void ShopAdsButton::PurchaseComplete() {
    Preferences::SetInt(_saveDataKey, 0);
    _timeCounter->ResetTime();
    _timeCounter->UpdateTimer(true);
    Show();
}

void AdGiftItemInShop::Describe(Description& item) {
    item.Required<&AdGiftItemInShop::_buyBtn, &AdGiftItemInShop::_grayscaleImage, &AdGiftItemInShop::_reward>();
    item.Fields<&AdGiftItemInShop::GemCount>();
}

void AdGiftItemInShop::OnStart() {
    EventDispatcher::Of<OnNoAdStageChangeEvent>().Add<&AdGiftItemInShop::Show>(this);
    _buyBtn->OnClickEvent.Add<&AdGiftItemInShop::Grant>(this);
    _reward->Setup({ShopResourceType::Gems, GemCount}, ShopData::Instance().GetResourceIcon(ShopResourceType::Gems));
    Show();
}

void AdGiftItemInShop::Show() {
    const bool isTaken = AdInterstitialConfig::IsNoAd();
    _buyBtn->SetInteractable(!isTaken);
    _buyBtn->label->text = isTaken ? Translated("NoAd_Activated") : Translated("Price.Free");
    _grayscaleImage->isGrey = isTaken;
}

void AdGiftItemInShop::Grant() {
    if (AdInterstitialConfig::IsNoAd()) return;
    RewardManager::AddReward(ShopInfo{ShopResourceType::Gems, GemCount}, &_buyBtn->Object(), IconsOfAdGift,
                             Transaction::PlacementType::no_ad_gift_in_shop);
    AdInterstitialConfig::SetNoAd();
}

void ShopRewardUI::Describe(Description& entry) { entry.Required<&ShopRewardUI::_icon, &ShopRewardUI::_amountText>(); }

void ShopRewardUI::Setup(const ShopInfo& info, Sprite* sprite) {
    if (sprite) _icon->sprite = sprite;
    _amountText->Object().SetActive(!info.IsAmountHide());
    _amountText->text = VNTExtension::ToStringShort(info.Amount());
}
