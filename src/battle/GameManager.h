#pragma once
#include "battle/TimeManager.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

enum class GameState {
    Gameplay,  // a wave is fought; also before the first shop opens
    WaveEnd,   // its last enemy is dead, the shop isn't open yet
    Shop,
    GameEnd,  // for good: nothing starts or ends after it
};

// Leads one battle from its set-up through shops and waves to its end. Everybody else hears of each step by its events,
// which are empty again when the next battle's scene wakes.
class GameManager : public SingletonNonpersistent<GameManager> {
public:
    static void Describe(Description& manager);

    static inline Event<::GameState> OnGameStateChangeEvent;
    static inline Event<> OnShopShowEvent, OnShopHideEvent;
    static inline Event<int> OnWaveStartEvent, OnWaveEndEvent;  // the wave's index
    static inline Event<> OnGameReviveEvent;                    // the wall has fallen; perhaps the run goes on
    static inline Event<> OnRevivedEvent;                       // it does
    static inline Event<bool> OnGameEndEvent;                   // won?

    ::GameState GameState() const { return _gameState; }
    // False without a battle.
    static bool IsInState(::GameState state) { return Instance() && Instance()->_gameState == state; }
    // A wave's last kill may still bring cards: what they grant for some seconds waits for the next wave.
    static bool IsBetweenWaves() { return IsInState(::GameState::WaveEnd) || IsInState(::GameState::Shop); }
    void SetGameState(::GameState state);

    void InIt(bool isResumed);
    void ShowShop();
    void OnShopHide();  // the player wants to fight
    void OnWaveStart(int waveIndex);
    void OnWaveEnd(int waveIndex);
    void OnWallHPReachZero();
    void OnRevive(bool isRevived, float hpFillPercent);
    void OnGameEnd(bool isWin);
    void OnRetreat();
    void OnShowSkillSelectMenu();  // cards or a chest's skills have come: the battle waits
    void OnSkillSelect();          // and goes on

    Ref<class UIOptionPanel> UIOptionPanel;
    Ref<class WaveManager> WaveManager;
    Ref<class SkillTimerManager> SkillTimerManager;
    Ref<class SelectedSkillsManager> SelectedSkillsManager;
    Ref<class GameplayBattleProgressSaver> GameplayBattleProgressSaver;
    Ref<class UIRevive> UIRevive;
    Ref<SceneObject> SettingsButton;
    Ref<class CameraView> GameplayVirtualCamera, ShopVirtualCamera;
    Ref<SceneObject> GridFloor;
    // Of the floor, below 7 rows and from there on.
    Vector GridPosSmall, GridPosLarge, GridScaleSmall{1, 1, 1}, GridScaleLarge{1, 1, 1};

    bool IsWin = false;
    bool IsUserQutting = false;  // the run ends by retreat
    bool isAllInitializeComplete = false;

private:
    bool HasEnded() const { return _gameState == ::GameState::GameEnd; }
    void OnWake() override;
    void OnStart() override;
    void OnAway(bool isAway);
    Routine InitialSetupRoutine();
    void InItBall();
    void SetupGridFloor();
    void AwaitShop(int waveIndex);  // an ad may come first
    void Celebrate();
    void ShowView(bool isShop);
    void ClearField();
    void Zoom(float beyond, float seconds);

    Routine _setup;
    BattlePause _skillMenuPause, _awayPause;
    ::GameState _gameState = ::GameState::Gameplay;
    Ref<Signal> _winSFX, _failSFX, _waveStartSFX, _waveCompleteSFX;
    Tween _zoomOutTween;
    float _gameplayCameraZoom = 0;  // as the first fight has fitted it to the board; 0 before the first zoom
};
