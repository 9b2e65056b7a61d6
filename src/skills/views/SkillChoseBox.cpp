#include "skills/views/SkillChoseBox.h"
#include "battle/GameManager.h"
#include "battle/PopupInGameManager.h"
#include "combat/feedback/PopText.h"
#include "config/MasterConfig.h"
#include "services/AdsSelfManager.h"
#include "services/NoAdGiftBox.h"
#include "skills/SkillChoiceManager.h"
#include "skills/views/SkillCard.h"
#include "skills/views/SkillInfoInSetting.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

// Seconds.
constexpr float CardInterval = 0.12f, ExtrasDelay = 0.75f;
constexpr float ClaimInterval = 0.15f, ClaimAllSeconds = 0.925f;

static void ShowFloatingTexts(bool areShown) {
    if (auto* texts = PopTextManager::Instance()) texts->SetVisibility(areShown);
}

static Tween FadeGroup(CanvasGroup& group, float alpha, float seconds) {
    Tweens::KillAll(group);
    return Tween::To<&CanvasGroup::alpha>(group, alpha, seconds).InRealTime();
}

void SkillChoseBox::AdOffer::Describe(Description& offer) { offer.Fields<&AdOffer::button, &AdOffer::countText>(); }

void SkillChoseBox::AdOffer::Show(bool isOffered, int mostUses, const char* placement) const {
    if (!isOffered || uses >= mostUses) return Hide();
    countText->text = Text("(", mostUses - uses, "/", mostUses, ")");
    SceneObject& object = button->Object();
    object.SetActive(true);
    Tweens::KillAll(object);
    object.scale = {};
    Tween::Scale(object, 1, 0.2f).Along(OutBack).After(ExtrasDelay).InRealTime();
    StudioHelper::OnRewardedVideoButtonShownEvent(placement);
}

void SkillChoseBox::AdOffer::Hide() const { button->Object().SetActive(false); }

void SkillChoseBox::Describe(Description& box) {
    using Box = SkillChoseBox;
    box.Required<&Box::canvasGroup, &Box::bgPanel, &Box::tapToHideText, &Box::holder, &Box::_chosenSkills>();
    box.Fields<&Box::skillCards, &Box::cards, &Box::_claimAll, &Box::_refreshAll, &Box::skillMenuShowSFX,
               &Box::skillSelectSFX>();
    box.Operations<&Box::OnClickClaimAll, &Box::OnClickRefreshAll>();
}

void SkillChoseBox::OnWake() {
    SingletonNonpersistent::OnWake();
    for (SkillCard& card : Living(skillCards)) card.OnChose.Add<&SkillChoseBox::ChoseCard>(this);
    for (SkillCard& card : Living(cards)) card.OnChose.Add<&SkillChoseBox::ChoseCard>(this);
    GameManager::OnGameEndEvent.Add<&SkillChoseBox::HidePopup>(this);
}

void SkillChoseBox::Keep(RunRecord& run) {
    run.Fields<&AdOffer::uses>(_claimAll, "claimAll");
    run.Fields<&AdOffer::uses>(_refreshAll, "refreshAll");
}

size_t SkillChoseBox::CardCount() const { return SkillChoiceManager::IsWeighted() ? skillCards.size() : cards.size(); }

void SkillChoseBox::Show(const std::vector<AilableSkill>& options) {
    for (size_t place = 0; place < skillCards.size(); ++place) skillCards[place]->SetSkill(options.at(place));
    Open({skillCards.begin(), skillCards.end()});
}

void SkillChoseBox::StartChoosing(const std::vector<Ref<SkillDataBase>>& options) {
    for (size_t place = 0; place < cards.size(); ++place) cards[place]->SetData(*options.at(place));
    Open({cards.begin(), cards.end()});
}

void SkillChoseBox::Open(std::vector<Ref<SkillCard>> offer) {
    if (!IsOpen()) _watchAd = false;
    _offer = std::move(offer);
    GameManager::Instance()->OnShowSkillSelectMenu();
    ShowFloatingTexts(false);
    Emit(skillMenuShowSFX);
    SetState(State::Arriving);

    canvasGroup->Object().SetActive(true);
    canvasGroup->blocksInput = true;
    FadeGroup(*canvasGroup, 1, 0.25f);
    Tweens::KillAll(*bgPanel);
    bgPanel->alpha = 1;
    bgPanel->blocksInput = true;
    tapToHideText->alpha = 0;
    FadeGroup(*tapToHideText, 1, 0.3f).After(ExtrasDelay);
    _chosenSkills->UpdateShow();

    float delay = 0;
    for (SkillCard& card : Living(_offer)) {
        card.Object().SetActive(true);
        card.Appear(delay);
        delay += CardInterval;
    }
    const MasterConfig& master = MasterConfig::Instance();
    const bool holdsAdCard = std::ranges::any_of(_offer, [](const SkillCard* card) { return card->IsRewardedSkill(); });
    _claimAll.Show(!holdsAdCard && SkillChoiceManager::IsClaimAllAvailable(), master.MaxClaimAllCount,
                   GameEventManager::_skill_claim_all);
    _refreshAll.Show(SkillChoiceManager::IsRefreshAllAvailable(), master.MaxRefreshAllCount,
                     GameEventManager::_skill_refresh_all);
    _sequence = AfterReal(0.25f + delay, [this] { SetState(State::Choosing); });
}

void SkillChoseBox::SetState(State state) {
    _sequence.Kill();
    _state = state;
    canvasGroup->isInteractable = state == State::Choosing;
}

void SkillChoseBox::ToggleTransparency(bool makeTransparent) {
    if (!IsChoosing()) return;
    FadeGroup(*canvasGroup, makeTransparent ? 0.05f : 1, 0.15f);
    Tweens::KillAll(*holder);
    Tween::Scale(*holder, makeTransparent ? 1.1f : 1, 0.15f).InRealTime();
}

void SkillChoseBox::ChoseCard(SkillCard& card) {
    if (!IsChoosing()) return;
    for (SkillCard& other : Living(_offer))
        if (&other != &card) other.Disappear(0.1f);
    Take({card}, SkillCard::SelectSeconds);
    bgPanel->blocksInput = false;  // the battle runs on; the card itself catches a double tap
    GameManager::Instance()->OnSkillSelect();
}

// The use is spent whatever becomes of the ad.
void SkillChoseBox::OnClickClaimAll() {
    ++_claimAll.uses;
    _claimAll.Hide();
    _refreshAll.Hide();
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, {this, [this](bool isWatched) { ClaimAll(isWatched); }},
                                       GameEventManager::_skill_claim_all);
}

void SkillChoseBox::ClaimAll(bool isWatched) {
    if (!isWatched || !IsChoosing()) return;
    _watchAd = true;
    ++SkillChoiceManager::Instance()->ClaimedAllCount;
    Take(_offer, ClaimAllSeconds);
}

void SkillChoseBox::OnClickRefreshAll() {
    _refreshAll.Hide();
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, {this, [this](bool isWatched) { RefreshAll(isWatched); }},
                                       GameEventManager::_skill_refresh_all);
}

void SkillChoseBox::RefreshAll(bool isWatched) {
    if (!isWatched || !IsChoosing()) return;
    _watchAd = true;
    ++_refreshAll.uses;
    SkillChoiceManager::Instance()->ShowSkillChoiceUI(true);
}

void SkillChoseBox::Take(std::vector<Ref<SkillCard>> taken, float seconds) {
    _taken = std::move(taken);
    SetState(State::Leaving);
    for (SkillCard& card : Living(_taken)) card.Apply();
    _claimAll.Hide();
    _refreshAll.Hide();
    FadeGroup(*tapToHideText, 0, 0.1f);
    FadeGroup(*bgPanel, 0, 0.1f);
    float delay = 0;
    for (SkillCard& card : Living(_taken)) {
        card.PlayCardSelectAnimation(delay);
        AfterReal(delay, [this] { Emit(skillSelectSFX); });
        delay += ClaimInterval;
    }
    _sequence = AfterReal(seconds, [this] { Hide(); });
}

void SkillChoseBox::Hide() {
    constexpr auto moment = AdInterstitialPlacement::SkillSelectClose;
    if (_watchAd || !AdInterstitialConfig::CanShowAdInterstitial(moment)) return HidePopup();
    GameManager::Instance()->OnShowSkillSelectMenu();
    NoAdGiftBox::Show(moment, {this, [this] { HidePopup(); }});
}

// The queue comes last: it may fill these very cards with the next offer.
void SkillChoseBox::HidePopup() {
    if (!IsOpen()) return;
    _taken.clear();
    SetState(State::Closed);
    ShowFloatingTexts(true);
    canvasGroup->blocksInput = false;
    FadeGroup(*canvasGroup, 0, 0.1f).Then(this, [this] { canvasGroup->Object().SetActive(false); });
    GameManager::Instance()->OnSkillSelect();
    PopupInGameManager::Instance()->RemovePopupAction();
}

SceneObject* SkillChoseBox::ResolveFlySourceTransform(const SkillDataBase& skill) const {
    for (const SkillCard& card : Living(_taken))
        if (card.SkillData() == &skill) return &card.Object();
    return nullptr;
}
