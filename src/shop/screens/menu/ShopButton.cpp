#include "shop/screens/menu/ShopButton.h"
#include "core/TimeCounter.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/Wording.h"
#include "ui/Widgets.h"

constexpr double PressLockSeconds = 1;

void ShopButton::Describe(Description& shopButton) {
    shopButton.Required<&ShopButton::button>();
    shopButton.Fields<&ShopButton::data, &ShopButton::_icon, &ShopButton::_nameText, &ShopButton::_alertTracker,
                      &ShopButton::_timeCounter, &ShopButton::_timerHolder>();
}

void ShopButton::OnWake() {
    button->OnClickEvent.Add<&ShopButton::OnButtonClick>(this);
    if (_timeCounter) _timeCounter->OnEndEvent.Add<&ShopButton::CheckUpgradeAvailable>(this);
}

void ShopButton::OnEnable() {
    if (_timeCounter) _timeCounter->UpdateTimer(true);  // it stops ticking while its page is hidden
}

void ShopButton::Setup() {
    if (data && _icon) _icon->sprite = data->Icon();
    if (data && _nameText) _nameText->text = InCapitals(data->ProductName());
    if (_timeCounter) _timeCounter->LoadTime();
    CheckUpgradeAvailable();
}

void ShopButton::CheckUpgradeAvailable() {
    if (data) ShowPrice(*button, data->priceType, data->price);
    button->Object().SetActive(!IsWaiting());
    if (_timerHolder) _timerHolder->SetActive(IsWaiting());
}

void ShopButton::ShowPrice(const Button& button, ShopResourceType priceType, float price) {
    PriceButton& shown = *button.Get<PriceButton>();
    const ResourceType currency = ShopManager::GetResourceType(priceType);
    if (priceType == ShopResourceType::Ads) shown.ShowAd();
    else if (currency == ResourceType::None) shown.ShowFree();
    else shown.ShowPrice(currency, ShopManager::WholePrice(price));
}

bool ShopButton::IsWaiting() const { return _timeCounter && !_timeCounter->IsComplete(); }

void ShopButton::OnButtonClick() {
    if (Time::Real() < _lockedUntil) return;
    _lockedUntil = Time::Real() + PressLockSeconds;
    onClick.Raise(MakeOrder());
}

ShopOrder ShopButton::MakeOrder() { return data ? OrderFor(data->priceType, data->price) : ShopOrder{}; }

ShopOrder ShopButton::OrderFor(ShopResourceType priceType, float price) {
    ShopOrder order = ShopOrder::Of(*data);
    order.priceType = priceType;
    order.price = price;
    order.placement = GetPlacementType();
    order.from = _icon ? _icon->Object() : Object();
    if (ShopManager::GetResourceType(priceType) != ResourceType::None) return order;
    if (_timeCounter) order.rest = {_timeCounter->saveKey, _timeCounter->seconds};
    order.onComplete = {this, [this] { PurchaseComplete(); }};
    return order;
}

void ShopButton::PurchaseComplete() {
    if (_timeCounter) {
        _timeCounter->LoadTime();
        _timeCounter->UpdateTimer(true);
    }
    CheckUpgradeAvailable();
}

void ResourceShopButton::Describe(Description& shopButton) {
    ShopButton::Describe(shopButton);
    shopButton.Required<&ResourceShopButton::_amountText>();
    shopButton.Fields<&ResourceShopButton::PlacementType>();
}

void ResourceShopButton::Setup() {
    ShopButton::Setup();
    const ShopInfo* reward = data ? data->Reward() : nullptr;
    if (!reward) return;
    const bool isMoney =
        reward->resourceType == ShopResourceType::Gems || reward->resourceType == ShopResourceType::Coin;
    _amountText->text = isMoney ? VNTExtension::ToStringShort(reward->Amount()) : Text("x", reward->Amount());
}

Transaction::PlacementType ResourceShopButton::GetPlacementType() const {
    using Transaction::PlacementType;
    if (this->PlacementType != PlacementType::none) return this->PlacementType;
    switch (data->Reward() ? data->Reward()->resourceType : ShopResourceType::None) {
    case ShopResourceType::Coin: return PlacementType::shop_buy_coin;
    case ShopResourceType::Gems: return PlacementType::shop_buy_gem;
    case ShopResourceType::CommanderCard: return PlacementType::shop_buy_commander_card;
    default: return PlacementType::shop;
    }
}
