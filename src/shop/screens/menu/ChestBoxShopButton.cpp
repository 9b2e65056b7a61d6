#include "shop/screens/menu/ChestBoxShopButton.h"
#include "config/RarityData.h"
#include "rewards/ChestBoxData.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/ResourceManager.h"
#include "rewards/ui/UIChestCardRarityPanel.h"
#include "services/GameEventManager.h"
#include "shop/ChestOffer.h"
#include "shop/ui/PriceButton.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

constexpr float ChestButtonWidth = 270, FreeChestButtonWidth = 400;

static std::string GetRarityNameWithColor(RarityType rarity) {
    const std::string name = Translated(Text("Lobby.UnitTab.Rarity.", Printed(rarity)));
    return Text("<color=", RarityData::GetColor(rarity).WithAlpha(1).ToText(), ">", name, "</color>");
}

// "Common, Rare or Epic"
static std::string ListOfRarities(const std::vector<RarityType>& rarities) {
    std::string list;
    for (size_t index = 0; index < rarities.size(); ++index) {
        const std::string name = GetRarityNameWithColor(rarities[index]);
        if (index == 0) list = name;
        else if (index + 1 < rarities.size()) list = Translated("Shop.Chest.List", {list, name});
        else list = Translated("Shop.Chest.Or", {list, name});
    }
    return list;
}

void ChestButtonBase::Describe(Description& shopButton) {
    ShopButton::Describe(shopButton);
    shopButton.Fields<&ChestButtonBase::chestBoxData, &ChestButtonBase::_adsButton, &ChestButtonBase::_messageText,
                      &ChestButtonBase::_queryButton>();
}

void ChestButtonBase::OnWake() {
    ShopButton::OnWake();
    if (_adsButton) _adsButton->OnClickEvent.Add<&ChestButtonBase::OnAdsButtonClick>(this);
    if (_queryButton) _queryButton->OnClickEvent.Add<&ChestButtonBase::OnClickQueryButton>(this);
}

void ChestButtonBase::Setup() {
    chestBoxData->SetupSpecialReward();
    if (_adsButton) ShowPrice(*_adsButton, ShopResourceType::Ads, 0);
    if (_messageText)
        _messageText->text = Translated("Shop.Chest.Contains", {ListOfRarities(chestBoxData->RaritiesToName())});
    ShopButton::Setup();
}

int ChestButtonBase::CardCount(int amount) const { return amount + chestBoxData->ExtraCards(); }

void ChestButtonBase::OnClickQueryButton() {
    if (UIChestCardRarityPanel* panel = UIChestCardRarityPanel::Instance()) panel->Show(chestBoxData->Pool());
}

void ChestBoxShopButton::Describe(Description& shopButton) {
    ChestButtonBase::Describe(shopButton);
    shopButton.Fields<&ChestBoxShopButton::_amountText, &ChestBoxShopButton::_adsHolder>();
}

void ChestBoxShopButton::Offer(ChestBoxData& chest) {
    const bool isNormal = chest.type == ShopResourceType::NormalChestBox;
    data = ShopData::Instance().GetProductData(isNormal ? ShopButtonId::NormalChestBox : ShopButtonId::EpicChestBox);
    chestBoxData = chest;
    Setup();
}

bool ChestBoxShopButton::HasAdsButton() const {
    return _timeCounter && !ChestOffer::Of(*data).IsFree() &&
           !ExperienceOrbManager::Instance().CheckExperienceOrbOpen();
}

bool ChestBoxShopButton::IsAdReady() const { return HasAdsButton() && !IsWaiting(); }

bool ChestBoxShopButton::IsAlertActive() const { return data && (ChestOffer::Of(*data).isAffordable || IsAdReady()); }

ShopOrder ChestBoxShopButton::MakeOrder() {
    const ChestOffer offer = ChestOffer::Of(*data);
    ShopOrder order = OrderFor(offer.priceType, offer.price);
    order.isFullFree = offer.IsFree();
    return order;
}

void ChestBoxShopButton::CheckUpgradeAvailable() {
    if (!data) return;
    const ChestOffer offer = ChestOffer::Of(*data);
    if (_adsHolder) {
        _adsHolder->SetActive(HasAdsButton());
        _adsButton->Object().SetActive(!IsWaiting());
        _timerHolder->SetActive(IsWaiting());
        Rectangle& place = *button->Get<Rectangle>();
        place.SetSize({offer.IsFree() ? FreeChestButtonWidth : ChestButtonWidth, place.Size().y});
    }

    if (offer.priceType == data->priceType) {
        const int owned = ResourceManager::GetRemainingAmount(ShopManager::GetResourceType(offer.priceType));
        button->Get<PriceButton>()->Show(
            ShopData::Instance().GetResourceIcon(offer.priceType),
            Text(owned, "/", VNTExtension::ToStringShort(ShopManager::WholePrice(offer.price))));
    } else {
        ShowPrice(*button, offer.priceType, offer.price);
    }
    if (_alertTracker) _alertTracker->SetActive(offer.isAffordable && !IsAdReady());
    if (_amountText && data->Reward())
        _amountText->text = Translated("Shop.ButtonName.Open", {Text("x", CardCount(data->Reward()->Amount()))});
}

void ChestBoxShopButton::OnVisible() {
    if (data && IsAdReady()) StudioHelper::OnRewardedVideoButtonShownEvent(ShopManager::AdPlacementOf(ButtonId()));
}

void ChestBoxShopButton::OnAdsButtonClick() { onClick.Raise(OrderFor(ShopResourceType::Ads, 0)); }

Transaction::PlacementType ChestBoxShopButton::GetPlacementType() const {
    switch (ButtonId()) {
    case ShopButtonId::NormalChestBox: return Transaction::PlacementType::shop_normal_chest;
    case ShopButtonId::EpicChestBox: return Transaction::PlacementType::shop_epic_chest;
    default: return Transaction::PlacementType::shop;
    }
}

void SGradeSuppliesChestBoxButton::Describe(Description& shopButton) {
    using Self = SGradeSuppliesChestBoxButton;
    ChestButtonBase::Describe(shopButton);
    shopButton.Fields<&Self::_mainAmount, &Self::_otherAmount>();
    shopButton.Required<&Self::_otherBuyButton, &Self::_otherAlertTracker, &Self::_specialRewardText,
                        &Self::_specialLock, &Self::_sGradeSuppliesText, &Self::_sGradeLock, &Self::_mainAmountText,
                        &Self::_otherAmountText, &Self::_adHint>();
}

void SGradeSuppliesChestBoxButton::OnWake() {
    ChestButtonBase::OnWake();
    _otherBuyButton->OnClickEvent.Add<&SGradeSuppliesChestBoxButton::OnOtherButtonClick>(this);
}

void SGradeSuppliesChestBoxButton::CheckUpgradeAvailable() {
    const bool isForAd = !IsWaiting() && !ShopManager::IsAmountAvailable(ShopResourceType::Gems, data->price);
    _adHint->SetActive(isForAd);
    _adsButton->Object().SetActive(isForAd);
    button->Object().SetActive(!isForAd);
    ShowPack(*button, *_alertTracker, data->price);
    ShowPack(*_otherBuyButton, *_otherAlertTracker, data->otherPrice);
    _mainAmountText->text = AmountText(_mainAmount);
    _otherAmountText->text = AmountText(_otherAmount);
    UpdateCounters();
}

void SGradeSuppliesChestBoxButton::ShowPack(Button& buyButton, SceneObject& alert, float price) {
    const bool canPay = ShopManager::IsAmountAvailable(ShopResourceType::Gems, price);
    ShowPrice(buyButton, ShopResourceType::Gems, price);
    buyButton.SetInteractable(canPay);
    buyButton.Object().GetInChildren<Shine>(false)->SetEnabled(canPay);
    alert.SetActive(canPay);
}

std::string SGradeSuppliesChestBoxButton::AmountText(Vector amount) const {
    return Translated("Shop.ButtonName.Open", {Text("x", CardCount(ToInt(amount.x + amount.y)))});
}

void SGradeSuppliesChestBoxButton::OpenChestBox(bool isMain, bool isAds) {
    const int amount = ToInt(isMain ? _mainAmount.y : _otherAmount.y);
    chestBoxData->count = amount;
    ShopOrder order =
        OrderFor(isAds ? ShopResourceType::Ads : ShopResourceType::Gems, isMain ? data->price : data->otherPrice);
    order.rewards = {ShopInfo{chestBoxData->type, amount}};
    order.adPlacement = GameEventManager::_shop_supplies_chest;
    order.onComplete = {this, [this, isMain, isAds] { OnOpened(isMain, isAds); }};
    onClick.Raise(order);
}

void SGradeSuppliesChestBoxButton::OnOpened(bool isMain, bool isAds) {
    UpdateCounters();
    if (isAds) return PurchaseComplete();
    StudioHelper::DesignEvent("shop", DesignDimensions{.Key1 = Text(isMain ? "mini" : "big", "_supplies_chest_box")});
}

void SGradeSuppliesChestBoxButton::UpdateCounters() {
    const ChestBoxData& chest = *chestBoxData;
    const std::string special = GetRarityNameWithColor(chest.specialCardType);
    const std::string sGrade = Translated("Shop.Chest.Grade", {GetRarityNameWithColor(chest.sGradeSuppliesCardType)});
    _specialRewardText->text = Translated("Shop.Chest.Sure", {std::max(chest.specialRewardCount.Value(), 0), special});
    _sGradeSuppliesText->text = Translated("Shop.Chest.Sure", {std::max(chest.sGradeSuppliesCount.Value(), 0), sGrade});
    _specialLock->SetActive(!ChestBoxData::CanHold(chest.specialCardType));
    _sGradeLock->SetActive(!ChestBoxData::CanHold(chest.sGradeSuppliesCardType));
}
