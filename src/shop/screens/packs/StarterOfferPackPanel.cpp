#include "shop/screens/packs/StarterOfferPackPanel.h"
#include "config/MasterConfig.h"
#include "core/ui/UIEffects.h"
#include "lobby/screens/TabController.h"
#include "render/Sprite.h"
#include "shop/OfferPackManager.h"
#include "shop/ui/HomingPopup.h"
#include "shop/ui/RewardRows.h"
#include "store/Preferences.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

constexpr const char* starterPopupKey = "starter_pack_popup";
constexpr float StarterSlideWay = 1500;

void UIStarterPackInfoItem::Describe(Description& item) {
    item.Required<&UIStarterPackInfoItem::Holder, &UIStarterPackInfoItem::_icon, &UIStarterPackInfoItem::_amountText,
                  &UIStarterPackInfoItem::_resourceTypeText, &UIStarterPackInfoItem::_messageText>();
}

void UIStarterPackInfoItem::Setup(const IRewardInfo& reward) {
    const std::string kind = ToNode(reward.type).text;
    _icon->sprite = reward.GetIcon();
    _amountText->text = "+" + VNTExtension::ToStringShort(reward.amount);
    _resourceTypeText->text = Translated(Text("Shop.Kind.", kind));
    _messageText->text = Translated(Text("Shop.Use.", kind));
}

void UIStarterPackInfoItem::SlideIn(float delay) {
    Tweens::CompleteAll(*Holder);
    Holder->position = {-StarterSlideWay, 0, 0};
    Tween::MoveLocal(*Holder, {0, 0, 0}, 0.5f).After(delay).Along(OutBack.By(1)).InRealTime();
}

void StarterOfferPackPanel::Describe(Description& panel) {
    OfferPackButton::Describe(panel);
    panel.Required<&StarterOfferPackPanel::_popup, &StarterOfferPackPanel::MorePackButton,
                   &StarterOfferPackPanel::_infoItemList, &StarterOfferPackPanel::_headerImageHolder>();
    panel.Fields<&StarterOfferPackPanel::_lobbyButton>();
    panel.Operations<&StarterOfferPackPanel::Hide>();
}

void StarterOfferPackPanel::OnStart() {
    _lobbyButton->Object().SetActive(IsOffered());
    _lobbyButton->OnClickEvent.Add<&StarterOfferPackPanel::Show>(this);
    MorePackButton->OnClickEvent.Add<&StarterOfferPackPanel::OnClickMorePack>(this);
    OfferPackManager::Instance()->OnPurchaseCompleteEvent.Add<&StarterOfferPackPanel::OnPurchaseCompleteEvent>(this);
}

bool StarterOfferPackPanel::IsOffered() const {
    const MasterConfig& config = MasterConfig::Instance();
    return offerPackData->AvailableCheck() &&
           MasterConfig::IsChapterAndStageConditionMet(config.StarterPackStartingChapterIndex,
                                                       config.StarterPackStartingStageIndex);
}

void StarterOfferPackPanel::Setup() {
    OfferPackButton::Setup();
    _infoItemList->Show<UIStarterPackInfoItem>(
        offerPackData->rewardData->rewardInfos,
        [](UIStarterPackInfoItem& item, const IRewardInfo& reward) { item.Setup(reward); });
}

void StarterOfferPackPanel::ShowOnce(const Callback<>& onComplete) {
    if (!IsOffered() || Preferences::GetInt(starterPopupKey) == 1) return onComplete();
    Preferences::SetInt(starterPopupKey, 1);
    _onComplete = onComplete;
    Show();
}

void StarterOfferPackPanel::Show() {
    _popup->Show();
    Setup();
    MorePackButton->Object().SetActive(!OfferPackManager::Instance()->ShopPacks().empty());
    Tweens::KillAll(*_headerImageHolder);
    _headerImageHolder->scale = {0, 0, 1};
    Tween::Scale(*_headerImageHolder, 1, 0.5f).Along(OutBack).InRealTime();
    UIEffectRefresher::RefreshAllIn(Object());
    TurnUpRewardCards(*_rewardCards, 0.3f, false);
    for (size_t index = 0; index < _infoItemList->Count(); ++index)
        _infoItemList->At<UIStarterPackInfoItem>(index).SlideIn(0.35f + 0.05f * static_cast<float>(index));
}

void StarterOfferPackPanel::Hide() {
    _popup->Hide(&_lobbyButton->Object(), {this, [this] { OnHidden(); }});
}

// Whoever waits for the panel also waits until its rewards have been collected.
void StarterOfferPackPanel::OnHidden() {
    OfferPackRewardPanel* rewards = OfferPackRewardPanel::Instance();
    if (rewards && rewards->IsShowing()) AfterReal(0.1f, [this] { OnHidden(); });
    else std::exchange(_onComplete, {})();
}

void StarterOfferPackPanel::OnPurchaseCompleteEvent() {
    if (!offerPackData->IsPurchased()) return;
    _lobbyButton->Object().SetActive(false);
    Hide();
}

void StarterOfferPackPanel::OnClickMorePack() {
    TabController::instance->OpenShop();
    Hide();
}
