#include "roster/screens/level/PlayerLevelDialog.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/tutorials/TutorialManager.h"
#include "lobby/ui/PopBoxController.h"
#include "rewards/RewardManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/screens/deck/DeckPower.h"
#include "roster/screens/level/PlayerLevelGridViewController.h"
#include "roster/screens/level/PlayerLevelItem.h"
#include "skills/screens/CommanderUnlockRoot.h"
#include "toolkit/Signal.h"

void PlayerLevelDialog::Describe(Description& dialog) {
    using Self = PlayerLevelDialog;
    dialog.Required<&Self::levelValue, &Self::powerValue, &Self::closeBtn, &Self::animationCloseBtn,
                    &Self::_gridViewController>();
    dialog.Fields<&Self::progressAdd, &Self::progressAnimDuration, &Self::_scrollSeconds>();
    dialog.Operations<&Self::OnAnimationClose, &Self::OnClosed>();
}

SceneObject* PlayerLevelDialog::Open() {
    return PopBoxController::Instance().OpenBox("UI/PlayerLevel/PlayerLevelUpPanel");
}

void PlayerLevelDialog::OnStart() {
    _rise = LevelRise::Take();
    ShowHeader();
    _gridViewController->Reload();
    ShowCurrentPlace();
    SetAnimating(_rise.to > _rise.from);
    if (_rise.to > _rise.from) ShowRise();
}

void PlayerLevelDialog::ShowHeader() {
    levelValue->text = Text(PlayerLevelManager::GetCurrentLevel());
    powerValue->InItCpCountText();
}

void PlayerLevelDialog::ShowCurrentPlace() {
    const PlayerLevelProgress place = PlayerLevelManager::GetConsumedExpDisplayValue();
    _gridViewController->SetLevelProgress(place.level, place.Ratio());
    _gridViewController->ScrollToLevel(place.level);
}

void PlayerLevelDialog::SetAnimating(bool isAnimating) {
    closeBtn->SetInteractable(!isAnimating);
    animationCloseBtn->Object().SetActive(isAnimating);
}

Routine PlayerLevelDialog::ShowRise() {
    _gridViewController->ScrollToLevel(_rise.from);
    for (int level = _rise.from; level < _rise.to; ++level) co_await AnimateLevelProgress(level, 1);
    if (const PlayerLevelProgress place = PlayerLevelManager::GetConsumedExpDisplayValue();
        !place.isLast && place.exp > 0)
        co_await AnimateLevelProgress(place.level, place.Ratio());
    ShowCurrentPlace();
    SetAnimating(false);

    const Ref<PlayerLevelUpShow> popup =
        PopBoxController::Instance().OpenBox<PlayerLevelUpShow>("UI/PlayerLevel/PlayerLevelUpShow");
    popup->SetUnlockData(_rise);
    co_await Until([popup] { return !popup; });
    if (!_rise.rewards.IsEmpty()) RewardManager::ShowReward(_rise.rewards);
}

Routine PlayerLevelDialog::AnimateLevelProgress(int level, float end) {
    if (_skipAnimation) co_return;
    _gridViewController->SetLevelProgress(level, 0);
    if (level > _rise.from) {
        _gridViewController->ScrollToLevel(level, _scrollSeconds);
        co_await Until([this, due = Time::Real() + _scrollSeconds] { return _skipAnimation || Time::Real() >= due; });
    }
    if (end >= 1 && !_skipAnimation) Emit(progressAdd);
    const double start = Time::Real();
    for (float share = 0; share < 1 && !_skipAnimation;) {
        co_await NextFrame();
        share = std::min(static_cast<float>(Time::Real() - start) / progressAnimDuration, 1.f);
        _gridViewController->SetLevelProgress(level, end * share);
    }
}

static void AnnounceAndTeach(bool hasNewFeatures) {
    const Callback<> teach(TutorialManager::Instance(), [] { TutorialManager::Instance()->Initialize(); });
    if (hasNewFeatures) LobbyManager::Instance()->FeatureUnlockManager->Initialize(teach);
    else teach();
}

// New commanders come first, then new features, then their lessons.
void PlayerLevelDialog::OnClosed() {
    LobbyManager* lobby = LobbyManager::Instance();
    if (!lobby) return;
    const Callback<> goOn(lobby, [hasFeatures = !_rise.features.empty()] { AnnounceAndTeach(hasFeatures); });
    if (_rise.commanders.empty()) goOn();
    else CommanderUnlockRoot::Instance()->InitializeByCommanderIds(_rise.commanders, goOn);
}

void PlayerLevelUpShow::Describe(Description& popup) {
    popup.Required<&PlayerLevelUpShow::levelValueText, &PlayerLevelUpShow::unlockFeaturesRoot>();
}

void PlayerLevelUpShow::SetUnlockData(const LevelRise& rise) {
    levelValueText->text = Text(rise.to);
    unlockFeaturesRoot->Show(rise.features, rise.commanders);
}
