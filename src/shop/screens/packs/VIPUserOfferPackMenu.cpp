#include "shop/screens/packs/VIPUserOfferPackMenu.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/MasterConfig.h"
#include "services/AdInterstitialConfig.h"
#include "shop/OfferPackManager.h"
#include "shop/ui/HomingPopup.h"
#include "shop/ui/RewardRows.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Countdown.h"
#include "ui/Widgets.h"

void VIPUserOfferPackButton::Describe(Description& card) {
    using Self = VIPUserOfferPackButton;
    OfferPackButton::Describe(card);
    card.Required<&Self::_collectableRewardCards, &Self::_activeInfo, &Self::_inactiveInfo, &Self::_collectButton,
                  &Self::_dayCountText, &Self::_timerText, &Self::_timerHolder>();
}

void VIPUserOfferPackButton::OnWake() {
    OfferPackButton::OnWake();
    _collectButton->OnClickEvent.Add<&VIPUserOfferPackButton::CollectReward>(this);
    _timerText->OnEndEvent.Add<&VIPUserOfferPackButton::OnTimeOver>(this);
}

const VIPUserPackData& VIPUserOfferPackButton::PackData() const {
    return dynamic_cast<const VIPUserPackData&>(*offerPackData);
}

// The pro packs are offered only while interstitial ads are switched on, the yearly one only while they are off.
bool VIPUserOfferPackButton::IsVisible() const {
    const VIPUserPackData& pack = PackData();
    if (pack.IsActive()) return true;
    if (!pack.AvailableCheck()) return false;
    switch (pack.saveKey) {
    case VIPPlan::monthly: return true;
    case VIPPlan::yearly: return !AdInterstitialConfig::AdGiftInShopShow();
    case VIPPlan::monthlyPro: return false;  // the new one has taken its place
    case VIPPlan::monthlyProNew: return AdInterstitialConfig::AdGiftInShopShow();
    }
    return false;
}

void VIPUserOfferPackButton::Setup() {
    OfferPackButton::Setup();
    const VIPUserPackData& pack = PackData();
    const bool isActive = pack.IsActive(), isWaiting = isActive && !pack.IsNextCollectable();
    MarkRewardCards(*_rewardCards, isActive);
    ShowRewardCards(*_collectableRewardCards, pack.collectableReward->rewardInfos);
    _activeInfo->SetActive(isActive);
    _inactiveInfo->SetActive(!isActive);
    _dayCountText->text =
        isActive ? Translated("VIP.DaysLeft", {pack.DaysLeft()}) : Translated("VIP.Days", {pack.activeDays});
    _collectButton->Object().SetActive(!isWaiting);
    _timerHolder->SetActive(isWaiting);
    if (isWaiting) _timerText->RunFor(pack.SecondsToCollect());
    else _timerText->Stop();
}

void VIPUserOfferPackButton::CollectReward() {
    OfferPackManager::Instance()->CollectReward(PackData(), &_collectableRewardCards->Object());
    OnChangeEvent.Raise();
}

void VIPUserLobbyButton::Describe(Description& lobbyButton) {
    lobbyButton.Required<&VIPUserLobbyButton::button, &VIPUserLobbyButton::_alertTracker>();
}

void VIPUserOfferPackMenu::Describe(Description& menu) {
    menu.Required<&VIPUserOfferPackMenu::_popup, &VIPUserOfferPackMenu::_withAdsPackButtonPrefab,
                  &VIPUserOfferPackMenu::_noAdsPackButtonPrefab>();
    menu.Fields<&VIPUserOfferPackMenu::_lobbyButton>();
    menu.Operations<&VIPUserOfferPackMenu::Hide>();
}

void VIPUserOfferPackMenu::OnStart() {
    if (!_lobbyButton) return Log::Error("[VIPUserOfferPackMenu] lobbyButton is null.");
    const bool canShowAds = AdsInterstitialConfig::Instance().canShowAds;
    _withAdsPackButtonPrefab->SetActive(canShowAds);
    _noAdsPackButtonPrefab->SetActive(!canShowAds);
    for (VIPUserOfferPackButton* card : Buttons()) card->OnChangeEvent.Add<&VIPUserOfferPackMenu::Refresh>(this);
    OfferPackManager::Instance()->OnPurchaseCompleteEvent.Add<&VIPUserOfferPackMenu::Refresh>(this);
    _lobbyButton->button->OnClickEvent.Add<&VIPUserOfferPackMenu::Show>(this);
    AlertCheck();
}

std::vector<Ref<VIPUserOfferPackButton>> VIPUserOfferPackMenu::Buttons() const {
    const SceneObject& group =
        _withAdsPackButtonPrefab->IsActive() ? *_withAdsPackButtonPrefab : *_noAdsPackButtonPrefab;
    return group.GetAllInChildren<VIPUserOfferPackButton>(false);
}

std::vector<Ref<VIPUserOfferPackButton>> VIPUserOfferPackMenu::VisibleButtons() const {
    const MasterConfig& config = MasterConfig::Instance();
    if (!config.VIPPack || LevelProgressManager::Instance()->IncrementalStageIndex < config.DoubleSpeedLevel) return {};
    std::vector<Ref<VIPUserOfferPackButton>> cards = Buttons();
    std::erase_if(cards, [](const VIPUserOfferPackButton* card) { return !card->IsVisible(); });
    return cards;
}

void VIPUserOfferPackMenu::Refresh() {
    if (!_popup->Object().IsActive()) return;
    for (VIPUserOfferPackButton* card : Buttons()) {
        card->Object().SetActive(card->IsVisible());
        if (card->IsVisible()) card->Setup();
    }
    if (VisibleButtons().empty()) Hide();
}

void VIPUserOfferPackMenu::AlertCheck() {
    const std::vector<Ref<VIPUserOfferPackButton>> cards = VisibleButtons();
    _lobbyButton->Object().SetActive(!cards.empty());
    _lobbyButton->ShowAlert(std::ranges::any_of(
        cards, [](const VIPUserOfferPackButton* card) { return card->PackData().IsNextCollectable(); }));
}

void VIPUserOfferPackMenu::Show() {
    _popup->Show();
    Refresh();
    for (VIPUserOfferPackButton* card : VisibleButtons()) {
        Tweens::CompleteAll(card->Object());
        Tween::PunchScale(card->Object(), {0.1f, 0.1f, 0}, 0.3f, 3).InRealTime();
    }
}

void VIPUserOfferPackMenu::Hide() {
    _popup->Hide(&_lobbyButton->Object(), {this, [this] { InvokeHiddenCallback(); }});
}

void VIPUserOfferPackMenu::InvokeHiddenCallback() {
    AlertCheck();
    std::exchange(_onHiddenCallback, {})();
}

bool VIPUserOfferPackMenu::ShouldShowAsLobbyAd() const {
    const std::vector<Ref<VIPUserOfferPackButton>> cards = VisibleButtons();
    return !OfferPackManager::Instance()->AdvertisedThisSession && !cards.empty() &&
           std::ranges::none_of(cards, [](const VIPUserOfferPackButton* card) { return card->PackData().IsActive(); });
}

void VIPUserOfferPackMenu::ShowAsLobbyAd(const Callback<>& onComplete) {
    if (!ShouldShowAsLobbyAd()) return onComplete();
    OfferPackManager::Instance()->AdvertisedThisSession = true;
    _onHiddenCallback = onComplete;
    Show();
}
