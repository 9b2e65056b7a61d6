/*
 * Runs the commander's button through a battle, and the panel that explains it once. Kills fill a
 * counter until the button is ready; a tap spends the charge and starts the ability, whose
 * callback ends the release and may lock the button for the rest of the wave. Opening the shop
 * ends a running release, lifts the lock and hides the button, and closing it brings the button
 * back. The ready, active and locked flags decide what is allowed, while the Show methods and
 * SetReadyState only change what is seen.
 */
#include "skills/commanders/GameplayCommanderManager.h"
#include "battle/GameManager.h"
#include "battle/PlacementSystem.h"
#include "battle/WallManager.h"
#include "combat/enemies/EnemyManager.h"
#include "skills/collection/CommanderAbilityEntity.h"
#include "skills/collection/CommanderDataManager.h"
#include "skills/commanders/CommanderFigure.h"
#include "store/Preferences.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Widgets.h"

constexpr const char *CommanderOnboardingKey = "commander_onboarding",
                     *CommanderFirstReadyKey = "CommanderFirstReadyState";
constexpr float AlmostCharged = 0.9f;  // the ring rests there until the last kill, so that it never seems full too soon
constexpr float CommanderFadeSeconds = 0.1f;

void GameplayCommanderManager::Describe(Description& manager) {
    using Self = GameplayCommanderManager;
    manager.Required<&Self::_canvasGroup, &Self::_buttonRect, &Self::_lock, &Self::_hand, &Self::_eyeRectTransform,
                     &Self::_commanderBase, &Self::_fillImage, &Self::_backdrop, &Self::_nameplate, &Self::_icon,
                     &Self::_bodyHolder, &Self::_abilityName, &Self::_readyVFX, &Self::_activeVFX>();
    manager.Fields<&Self::AllowPerWave, &Self::_readySFX, &Self::_releaseSFX>();
    manager.Operations<&Self::OnActivate>();
}

void GameplayCommanderManager::OnWake() {
    SingletonNonpersistent::OnWake();
    _commanderData = CommanderDataManager::GetSelectedCommanderData();
    // Without a commander the whole button is switched off and Setup is skipped, so no ability is
    // made.
    _commanderBase->Object().SetActive(HasCommander());
    if (HasCommander()) Setup();
}

void GameplayCommanderManager::Setup() {
    _icon->Show(*_commanderData);
    _bodyHolder->Show(*_commanderData);
    _abilityName->text = Translated(_commanderData->AbilityNameKey);
    ShowCharge(0);
    // Comes before SetReadyState because it switches the icon on, and a figure can strike a pose
    // only while it is on.
    ShowRelease(false);
    SetReadyState(false);
    _abilityEntity = _commanderData->AbilityEntity->Make(Object()).Get<CommanderAbilityEntity>();
    _abilityEntity->SetupStat(_commanderData->StatList);
}

void GameplayCommanderManager::Keep(RunRecord& run) {
    using Self = GameplayCommanderManager;
    // The active and locked flags and the count of this wave are not kept; they start from their
    // defaults, so the button is locked until the shop first opens.
    run.Fields<&Self::_killCount, &Self::_isReady, &Self::TotalCommanderUseCount>(*this);
}

void GameplayCommanderManager::OnStart() {
    // Nothing is hooked up without a commander, so the handlers can use his data and ability
    // unchecked.
    if (!HasCommander()) return;
    EnemyManager::Instance()->OnEnemyDeathEvent.Add<&GameplayCommanderManager::OnEnemyDeath>(this);
    WallManager::Instance()->OnTakeDamageEvent.Add<&GameplayCommanderManager::FlashWithWall>(this);
    GameManager::OnShopShowEvent.Add<&GameplayCommanderManager::OnShopShow>(this);
    GameManager::OnShopHideEvent.Add<&GameplayCommanderManager::OnShopHide>(this);
}

void GameplayCommanderManager::OnEnemyDeath() {
    // Kills during a release, under the lock or with a full charge are not counted, so no second
    // charge can be saved up.
    if (_isActive || _isLocked || _isReady) return;
    ++_killCount;
    // Must be settled before ShowCharge, which reads it: if 20 kills are required, the 20th sets
    // it and lets the ring fill completely.
    _isReady = _killCount >= _commanderData->RequiredKillCount;
    ShowCharge(0.1f);
    if (!_isReady) return;
    Emit(_readySFX);
    SetReadyState(true);
}

bool GameplayCommanderManager::CanRelease() const {
    return _isReady && !_isActive && GameManager::IsInState(GameState::Gameplay);
}

void GameplayCommanderManager::OnActivate() {
    if (!CanRelease()) return;
    // Set, like the count of this wave, before the ability starts, since OnSkillFinished needs
    // both when the callback comes.
    _isActive = true;
    _killCount = 0;
    ++CommanderUseCountCurrentWave;
    ++TotalCommanderUseCount;
    Preferences::SetInt(_commanderData->Name + "Try_For_Free", 1);

    Emit(_releaseSFX);
    _readyVFX->Stop();
    _hand->SetActive(false);
    Tweens::KillAll(*_hand);
    // Cleared before ShowCharge, which would otherwise draw a full ring in spite of the zero
    // kills.
    _isReady = false;
    ShowCharge(0);
    ShowRelease(true);
    _abilityEntity->UseAbility({this, [this] { OnSkillFinished(); }});
}

void GameplayCommanderManager::OnSkillFinished() {
    // Only the first call for a release gets through. If the shop has ended it already, the
    // ability's own callback finds the flag cleared and changes nothing.
    if (!std::exchange(_isActive, false)) return;
    // With AllowPerWave at 1 the first release locks the button; at 2 it stays open after the
    // first and can be charged again.
    if (CommanderUseCountCurrentWave >= AllowPerWave) SetLockedState(true);
    ShowRelease(false);
    SetReadyState(false);
}

void GameplayCommanderManager::SetLockedState(bool state) {
    _isLocked = state;
    _lock->SetActive(state);
}

// A release that still runs ends here for the button; the ability keeps its own time. A charge is kept.
void GameplayCommanderManager::OnShopShow() {
    // Has to come first: it compares the count of this wave and may lock the button, which the
    // next lines then undo for the coming wave.
    OnSkillFinished();
    SetLockedState(false);
    SetReadyState(false);
    CommanderUseCountCurrentWave = 0;
    // Stops an entrance still waiting from sliding the button in over the open shop.
    _entrance.Kill();
    VNTExtension::ToggleCanvasGroup(*_canvasGroup, false, CommanderFadeSeconds, false);
}

void GameplayCommanderManager::OnShopHide() {
    _entrance = After(1, [this] { SlideIn(); });
}

void GameplayCommanderManager::SlideIn() {
    ShowCharge(0);
    VNTExtension::ToggleCanvasGroup(*_canvasGroup, true, CommanderFadeSeconds, false);
    // Ends a slide still under way before the position is read; otherwise a place halfway would be
    // taken for home.
    Tweens::CompleteAll(*_buttonRect);
    const Vector home = _buttonRect->position;
    _buttonRect->position.x = -20;
    Tween::MoveLocal(*_buttonRect, home, 0.3f).Then(this, [this] {
        // A charge kept through the shop lost its look there and gets it back once the button has
        // arrived.
        if (_isReady && !_isActive) SetReadyState(true);
    });
}

// Changes the look alone; _isReady is left as it is, which lets OnShopShow grey the button without
// losing the charge.
void GameplayCommanderManager::SetReadyState(bool state) {
    _icon->SetGrey(!state);
    _backdrop->isGrey = _nameplate->isGrey = !state;
    _icon->Strike(state ? CommanderFigure::Pose::Ready : CommanderFigure::Pose::Idle);
    if (!state) return _readyVFX->Stop();
    _readyVFX->Play();
    // The hand points at the button only the first time it is ever ready; the preference remembers
    // this beyond the battle.
    if (Preferences::GetInt(CommanderFirstReadyKey) != 0) return;
    Preferences::SetInt(CommanderFirstReadyKey, 1);
    DoHandAnimation();
}

void GameplayCommanderManager::ShowRelease(bool isReleasing) {
    _icon->Object().SetActive(!isReleasing);
    _bodyHolder->Object().SetActive(isReleasing);
    if (!isReleasing) return _activeVFX->Stop();
    _activeVFX->Play();
    // Played after the body is switched on, as a pose needs a figure that is on.
    _bodyHolder->Strike(CommanderFigure::Pose::Releasing);
}

void GameplayCommanderManager::ShowCharge(float seconds) {
    const float kills = static_cast<float>(_killCount) / static_cast<float>(_commanderData->RequiredKillCount);
    // With 20 kills required, 5 give 0.25, while 19 would give 0.95 and are held at 0.9; the 20th
    // sets _isReady and gives 1.
    const float share = _isReady ? 1 : std::min(kills, AlmostCharged);
    // A fill still running would go on writing over the new amount.
    Tweens::CompleteAll(*_fillImage);
    if (seconds > 0) Tween::To<&Image::fillAmount>(*_fillImage, share, seconds);
    else _fillImage->fillAmount = share;
}

void GameplayCommanderManager::DoHandAnimation() {
    _hand->SetActive(true);
    // Each round swells the hand by 15 percent and back, then moves it by 15 and back, in 1.1
    // seconds. It ends at these saved values, so the endless loop does not drift. OnActivate stops
    // it.
    const Vector size = _hand->scale, place = _hand->position;
    Sequence(*_hand)
        .Append(Tween::Scale(*_hand, size * 1.15f, 0.25f))
        .Append(Tween::Scale(*_hand, size, 0.25f))
        .Append(Tween::MoveLocal(*_hand, place - Vector{0, 15}, 0.3f))
        .Append(Tween::MoveLocal(*_hand, place, 0.3f))
        .Play()
        .Endless()
        .InRealTime();
}

void GameplayCommanderManager::FlashWithWall() {
    // Finishes the last flash first, so that quick hits on the wall each start again from full red
    // instead of fighting over the colour.
    Tweens::CompleteAll(*_commanderBase);
    _commanderBase->flash = {1, 0, 0, 0.6f};
    Tween::To<&Image::flash>(*_commanderBase, Colour{1, 0, 0, 0}, 0.15f);
}

void CommanderOnboarding::Describe(Description& onboarding) {
    using Self = CommanderOnboarding;
    onboarding.Required<&Self::_onboardingCanvasGroup, &Self::_onboardingText, &Self::_onboardingCloseButton,
                        &Self::_figure>();
    onboarding.Fields<&Self::_topCanvasGroup>();
    onboarding.Operations<&Self::HideOnboarding>();
}

bool CommanderOnboarding::IsCommanderOnboardingDone() { return Preferences::GetInt(CommanderOnboardingKey) == 1; }

void CommanderOnboarding::OnStart() {
    if (GameplayCommanderManager::Instance()->HasCommander() && !IsCommanderOnboardingDone() &&
        CommanderSystem::CommanderConfig::Instance().OnBoardingEnabled)
        GameManager::OnWaveStartEvent.Add<&CommanderOnboarding::ShowOnBoardingUI>(this);
}

void CommanderOnboarding::ShowOnBoardingUI() {
    // Unhooked at once, so that later waves of this battle do not bring the panel again.
    GameManager::OnWaveStartEvent.Remove<&CommanderOnboarding::ShowOnBoardingUI>(this);
    PlacementSystem::Instance()->SetInputState(false);
    After(2, [this] { Explain(); });
}

void CommanderOnboarding::Explain() {
    // The battle may have ended during the two seconds of waiting; then nothing is shown or marked
    // as done, and a later battle can still explain the button.
    if (GameManager::IsInState(GameState::GameEnd)) return;
    _isShown = true;
    ShowTopInterface(false);
    _pause.Begin();
    VNTExtension::ToggleCanvasGroup(*_onboardingCanvasGroup, true, CommanderFadeSeconds);
    _figure->Show(*CommanderDataManager::GetSelectedCommanderData());
    // The button starts at no size and grows only after the text is revealed, so the panel is not
    // closed before it can be read.
    _onboardingCloseButton->scale = {};
    _onboardingText->visibleCharacters = 0;
    VNTExtension::RevealText(*_onboardingText, 2).Then(this, [this] {
        _onboardingText->visibleCharacters = -1;
        // Runs in real time because the battle is paused by now.
        Tween::Scale(*_onboardingCloseButton, 1, 0.5f).Along(OutBack.By(4)).InRealTime();
        Tween::TurnBy(*_onboardingCloseButton, 360, 0.4f).Along(OutBack).InRealTime();
    });
}

void CommanderOnboarding::HideOnboarding() {
    // A second tap, or a call before the panel is up, does nothing, so the pause is ended just
    // once for each beginning.
    if (!std::exchange(_isShown, false)) return;
    // Written on closing, not on showing: a battle left with the panel open will explain it again.
    Preferences::SetInt(CommanderOnboardingKey, 1);
    PlacementSystem::Instance()->SetInputState(true);
    ShowTopInterface(true);
    _pause.End();
    VNTExtension::ToggleCanvasGroup(*_onboardingCanvasGroup, false, CommanderFadeSeconds);
}

void CommanderOnboarding::ShowTopInterface(bool isShown) {
    // The top group is an optional field, unlike the required ones, so it may be absent.
    if (!_topCanvasGroup) return;
    _topCanvasGroup->alpha = isShown ? 1 : 0;
    _topCanvasGroup->isInteractable = isShown;
}
