#include "shop/screens/menu/DailyOfferSectionUI.h"
#include "rewards/RewardManager.h"
#include "services/GameEventManager.h"
#include "shop/DailyOfferManager.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

void DailyOfferShopButton::Describe(Description& shopButton) {
    ShopButton::Describe(shopButton);
    shopButton.Required<&DailyOfferShopButton::_amountText, &DailyOfferShopButton::_skin,
                        &DailyOfferShopButton::_collectedIcon>();
}

static std::string NameOfOffer(const ShopRewardInfo& reward) {
    if (const UnitData* unit = reward.unitRewardData.unitData) return unit->DisplayName();
    return reward.resourceType == ShopResourceType::Coin ? Translated("Shop.Coins") : Translated("Shop.Gems");
}

void DailyOfferShopButton::Show(int index, const DailyOfferShopInfo& offer) {
    const bool hasChanged = _index >= 0 && offer != _offer;
    _index = index;
    _offer = offer;
    Object().SetActive(true);

    const ShopRewardInfo reward = RewardManager::GetRewardInfo(offer);
    _icon->sprite = reward.Icon();
    _skin->Wear(ToNode(reward.RarityType()).text);
    _amountText->text = Text("x", VNTExtension::ToStringShort(offer.amount));
    _nameText->text = NameOfOffer(reward);
    CheckUpgradeAvailable();

    if (!hasChanged) return;
    Tweens::CompleteAll(Object());
    Tween::PunchScale(Object(), {0.06f, 0.06f, 0}, 0.3f, 3).InRealTime();
}

void DailyOfferShopButton::Clear() {
    _index = -1;
    Object().SetActive(false);
}

void DailyOfferShopButton::CheckUpgradeAvailable() {
    ShowPrice(*button, _offer.priceType, static_cast<float>(_offer.price));
    button->Object().SetActive(!_offer.isCollected);
    _collectedIcon->SetActive(_offer.isCollected);
    _alertTracker->SetActive(IsAlertActive());
}

bool DailyOfferShopButton::IsAlertActive() const {
    return _index >= 0 && !_offer.isCollected && _offer.priceType == ShopResourceType::Free;
}

ShopOrder DailyOfferShopButton::MakeOrder() {
    ShopOrder order = DailyOfferManager::Instance().OrderOf(_index);
    order.from = _icon->Object();
    return order;
}

void DailyOfferSectionUI::Describe(Description& section) {
    ShopSectionUI::Describe(section);
    section.Required<&DailyOfferSectionUI::_timerText, &DailyOfferSectionUI::_refreshButton,
                     &DailyOfferSectionUI::RefreshAttemptText, &DailyOfferSectionUI::_refreshAdsIcon>();
}

void DailyOfferSectionUI::OnWake() {
    DailyOfferManager::Instance().OnChangeEvent.Add<&DailyOfferSectionUI::SetupButtons>(this);
    _timerText->OnEndEvent.Add<&DailyOfferSectionUI::OnTimeOver>(this);
    _refreshButton->OnClickEvent.Add<&DailyOfferSectionUI::OnRefreshClick>(this);
}

void DailyOfferSectionUI::Setup(bool isActive) {
    ShopSectionUI::Setup(isActive);
    if (!isActive) return;
    DailyOfferManager::Instance().UpdateData();
    SetupButtons();
}

void DailyOfferSectionUI::SetupButtons() {
    const std::vector<DailyOfferShopInfo> offers = DailyOfferManager::Instance().CurrentOffers();
    size_t index = 0;
    for (DailyOfferShopButton* slot : Object().GetAllInChildren<DailyOfferShopButton>(false)) {
        if (index < offers.size()) slot->Show(static_cast<int>(index), offers[index]);
        else slot->Clear();
        ++index;
    }
    _timerText->RunFor(DailyOfferManager::Instance().SecondsLeft());
    UpdateRefreshButton();
}

void DailyOfferSectionUI::UpdateRefreshButton() {
    const DailyOfferManager& offers = DailyOfferManager::Instance();
    const bool isAnyLeft = offers.RefreshCount() > 0;
    _refreshButton->SetInteractable(isAnyLeft);
    _refreshAdsIcon->SetActive(isAnyLeft);
    RefreshAttemptText->text = Translated("Shop.Refresh", {offers.RefreshCount(), offers.RefreshLimit()});
    if (isAnyLeft) StudioHelper::OnRewardedVideoButtonShownEvent(GameEventManager::_shop_daily_offer_refresh);
}

void DailyOfferSectionUI::OnRefreshClick() { DailyOfferManager::Instance().RefreshForAd(); }

void DailyOfferSectionUI::OnTimeOver() { DailyOfferManager::Instance().UpdateData(); }
