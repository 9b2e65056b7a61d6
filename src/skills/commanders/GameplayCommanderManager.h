#pragma once
#include "battle/TimeManager.h"
#include "battle/run/KeptInRun.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

class CanvasGroup;
class Image;
class ParticleEffect;

// The commander's button at the foot of a battle. Kills charge it; a tap in a wave releases his ability, once a wave
// unless a skill allows more. It is away while the shop is open, and in a battle without a commander.
class GameplayCommanderManager : public SingletonNonpersistent<GameplayCommanderManager>, public KeptInRun {
public:
    static void Describe(Description& manager);
    void Keep(RunRecord& run) override;
    void OnActivate();  // the tap
    void SetLockedState(bool state);

    bool HasCommander() const { return _commanderData; }
    bool IsLocked() const { return _isLocked; }  // his releases of this wave are used up
    bool CanRelease() const;
    class CommanderAbilityEntity* Ability() const { return _abilityEntity; }
    SceneObject& GetEyeRectTransform() const { return *_eyeRectTransform; }

    int AllowPerWave = 1;
    int CommanderUseCountCurrentWave = 0, TotalCommanderUseCount = 0;

private:
    void OnWake() override;
    void OnStart() override;
    void Setup();
    void OnEnemyDeath();
    void OnSkillFinished();
    void OnShopShow();
    void OnShopHide();
    void SlideIn();
    void SetReadyState(bool state);
    void ShowRelease(bool isReleasing);
    void ShowCharge(float seconds);
    void DoHandAnimation();
    void FlashWithWall();

    Ref<CanvasGroup> _canvasGroup;
    Ref<SceneObject> _buttonRect, _lock, _hand, _eyeRectTransform;
    Ref<Image> _commanderBase, _fillImage, _backdrop, _nameplate;
    Ref<class CommanderFigure> _icon;  // in the ring
    Ref<CommanderFigure> _bodyHolder;  // rises out of it while the ability runs
    Ref<class Label> _abilityName;
    Ref<ParticleEffect> _readyVFX, _activeVFX;
    Ref<Signal> _readySFX, _releaseSFX;

    Ref<class CommanderData> _commanderData;
    Ref<CommanderAbilityEntity> _abilityEntity;
    int _killCount = 0;
    bool _isReady = false, _isActive = false, _isLocked = true;
    Tween _entrance;
};

// Explains the commander's button, once on each device, early in the first wave that is fought with one.
class CommanderOnboarding : public SingletonNonpersistent<CommanderOnboarding> {
public:
    static void Describe(Description& onboarding);
    static bool IsCommanderOnboardingDone();
    bool IsShown() const { return _isShown; }
    void HideOnboarding();

private:
    void OnStart() override;
    void ShowOnBoardingUI();
    void Explain();
    void ShowTopInterface(bool isShown);

    Ref<CanvasGroup> _onboardingCanvasGroup, _topCanvasGroup;
    Ref<Label> _onboardingText;
    Ref<SceneObject> _onboardingCloseButton;
    Ref<CommanderFigure> _figure;
    bool _isShown = false;
    BattlePause _pause;
};
