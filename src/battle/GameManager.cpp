#include "battle/GameManager.h"
#include "battle/CoinManager.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/Ball.h"
#include "battle/board/GridData.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/RunReport.h"
#include "battle/run/TotalDamageCalculator.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UIRevive.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "lobby/NewbieSevenDayManager.h"
#include "lobby/TaskManager.h"
#include "render/Camera.h"
#include "render/Display.h"
#include "rewards/ExperienceOrbManager.h"
#include "roster/PlayerUnitUsageManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "services/NoAdGiftBox.h"
#include "shop/BattlePassManager.h"
#include "skills/SelectedSkillsManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "toolkit/studio/StudioHelper.h"

constexpr int LargeBoardRows = 7;
constexpr float ReviveShieldSeconds = 5;

void GameManager::Describe(Description& manager) {
    manager.wakeOrder = -50;  // it empties the events before others add themselves to them
    manager.startOrder = 50;  // it hears whether a run is resumed after those who provide what was saved
    manager
        .Fields<&GameManager::UIOptionPanel, &GameManager::WaveManager, &GameManager::SkillTimerManager,
                &GameManager::SelectedSkillsManager, &GameManager::GameplayBattleProgressSaver, &GameManager::UIRevive,
                &GameManager::SettingsButton, &GameManager::GameplayVirtualCamera, &GameManager::ShopVirtualCamera,
                &GameManager::GridFloor, &GameManager::GridPosSmall, &GameManager::GridPosLarge,
                &GameManager::GridScaleSmall, &GameManager::GridScaleLarge, &GameManager::_winSFX,
                &GameManager::_failSFX, &GameManager::_waveStartSFX, &GameManager::_waveCompleteSFX>();
}

void GameManager::OnWake() {
    SingletonNonpersistent::OnWake();
    OnGameEndEvent.RemoveAll();
    OnWaveStartEvent.RemoveAll();
    OnWaveEndEvent.RemoveAll();
    OnGameStateChangeEvent.RemoveAll();
    OnShopShowEvent.RemoveAll();
    OnShopHideEvent.RemoveAll();
    CloudStatsData::ClearGameCache();
}

void GameManager::OnStart() {
    UiResumeUnfinishedGame::ResumeChoiceMade.Add<&GameManager::InIt>(this);
    Display::OnAwayEvent.Add<&GameManager::OnAway>(this);
}

void GameManager::OnAway(bool isAway) {
    if (isAway) _awayPause.Begin();
    else _awayPause.End();
}

static void CountBattle() {
    constexpr auto Battles = StatEnum::MainStageChallenge;
    if (TaskManager::IsUnlocked()) NakamaManager::GetData<CloudStatsData>().AddStatInt(Battles, 1, true);
    else CloudStatsData::AddStatIntGame(Battles, 1);  // with its end the tasks may open, and count all of it
}

void GameManager::InIt(bool isResumed) {
    if (!isResumed) CountBattle();
    ExperienceOrbManager::Instance().InitGameData(GameplayBattleProgressSaver->GetExperienceOrbCount());
    _setup = InitialSetupRoutine();
    APSManager::Instance()->Initialize();
    CoinManager::Instance()->InItCoinAmount();
    WaveManager->Initailize();
    SkillTimerManager->Initialize();
    UIRevive->InItCurrentReviveCount(GameplayBattleProgressSaver->GetReviveCount());
    SuperChestManager::Instance().Reset();
}

Routine GameManager::InitialSetupRoutine() {
    GridManager::Instance()->Init(*LevelProgressManager::Instance()->GetGridData(), GameType::Main);
    co_await GameSeconds(0.5f);
    SetupGridFloor();
    GridManager::Instance()->GenerateInitialGrid(GameplayBattleProgressSaver);
    co_await GameSeconds(0.5f);
    ShowView(true);
    co_await GameSeconds(0.5f);
    InItBall();
    UIOptionPanel->uiBallPurchaseOption->InIt();
    co_await GameSeconds(0.1f);
    ShowShop();
    SelectedSkillsManager->InIt();
    GameplayBattleProgressSaver->InItPlayerHealth();
    SkillChoiceManager::Instance()->ResumeOffers();  // a chest may heal the wall
    co_await GameSeconds(0.1f);
    isAllInitializeComplete = true;
}

void GameManager::InItBall() {
    for (int i = GameplayBattleProgressSaver->GetBallCount(); i > 0; --i) GridManager::Instance()->AddNewBall();
}

void GameManager::SetupGridFloor() {
    const bool isSmall = LevelProgressManager::Instance()->GetGridData()->RowCount < LargeBoardRows;
    GridFloor->position = isSmall ? GridPosSmall : GridPosLarge;
    GridFloor->scale = isSmall ? GridScaleSmall : GridScaleLarge;
}

void GameManager::SetGameState(::GameState state) {
    if (HasEnded()) return;
    _gameState = state;
    OnGameStateChangeEvent.Raise(state);
}

void GameManager::ShowView(bool isShop) {
    GameplayVirtualCamera->Object().SetActive(!isShop);
    ShopVirtualCamera->Object().SetActive(isShop);
}

void GameManager::Zoom(float beyond, float seconds) {
    if (_gameplayCameraZoom == 0) _gameplayCameraZoom = GameplayVirtualCamera->orthographicSize;
    _zoomOutTween.Kill();
    _zoomOutTween =
        Tween::To<&CameraView::orthographicSize>(*GameplayVirtualCamera, _gameplayCameraZoom + beyond, seconds)
            .InRealTime();
}

void GameManager::ShowShop() {
    if (HasEnded()) return;
    SetGameState(GameState::Shop);
    ShowView(true);
    UIOptionPanel->Show();
    OnShopShowEvent.Raise();
}

void GameManager::OnShopHide() {
    if (HasEnded()) return;
    ShowView(false);
    OnShopHideEvent.Raise();
    WaveManager->StartWave();
}

void GameManager::OnWaveStart(int waveIndex) {
    if (HasEnded()) return;
    SetGameState(GameState::Gameplay);
    OnWaveStartEvent.Raise(waveIndex);
    APSManager::Instance()->OnWaveStart(waveIndex);
    Emit(_waveStartSFX);
    if (auto* usage = PlayerUnitUsageManager::Instance()) usage->OnWaveStart();
}

// Early chapters are free of ads between waves, later ones have more of them.
static bool IsAdMoment(int chapterIndex, int waveIndex) {
    return chapterIndex > 6 ? waveIndex > 1 : chapterIndex >= 4 && waveIndex == 4;
}

void GameManager::OnWaveEnd(int waveIndex) {
    if (HasEnded()) return;
    SetGameState(GameState::WaveEnd);
    OnWaveEndEvent.Raise(waveIndex);
    if (waveIndex < WaveManager->TotalWaveCount() - 1) {
        RunReport::OnGameFinished(true);
        Emit(_waveCompleteSFX);
        AwaitShop(waveIndex);
    } else {
        OnGameEnd(true);
    }
    if (auto* usage = PlayerUnitUsageManager::Instance())
        usage->OnWaveEnd(TotalDamageCalculator::Instance()->TakeWaveDamage());
}

void GameManager::AwaitShop(int waveIndex) {
    constexpr auto placement = AdInterstitialPlacement::WaveComplete;
    const Callback<> open{this, [this] { After(1, [this] { ShowShop(); }); }};
    const bool isAdMoment = IsAdMoment(LevelProgressManager::Instance()->CurrentChapterIndex, waveIndex);
    if (isAdMoment && AdInterstitialConfig::CanShowAdInterstitial(placement)) NoAdGiftBox::Show(placement, open);
    else open();
}

void GameManager::OnWallHPReachZero() {
    Zoom(3, 3);
    OnGameReviveEvent.Raise();
    UIRevive->Show({this, [this](bool isRevived, float hpFillPercent) { OnRevive(isRevived, hpFillPercent); }});
}

void GameManager::OnRevive(bool isRevived, float hpFillPercent) {
    if (HasEnded()) return;
    if (!isRevived) return OnGameEnd(false);
    WallManager& wall = *WallManager::Instance();
    wall.ActivateShield(ReviveShieldSeconds);
    wall.AddHealth(hpFillPercent / 100 * wall.MaxHealth());
    Zoom(0, 1);
    const auto enemies = EnemyManager::Instance()->AliveEnemyList;
    for (EnemyEntity& enemy : Living(enemies)) enemy.PushBack(2);
    GameplayBattleProgressSaver->OnRevived();
    OnRevivedEvent.Raise();
}

void GameManager::OnGameEnd(bool isWin) {
    if (HasEnded()) return;
    _setup.Stop();
    TimeManager::Instance()->SetDoubleSpeedState(false);
    IsWin = isWin;
    SetGameState(GameState::GameEnd);
    RunReport::OnGameFinished(isWin);
    if (!IsUserQutting) APSManager::Instance()->OnGameEnd(isWin);
    if (isWin) Celebrate();
    else Emit(_failSFX);
    NakamaManager::GetData<CloudStatsData>().SyncGameCacheData();
    BattlePassManager::Instance().UpdateData();
    if (isWin) BattlePassManager::Instance().AddExpByWinGame();
    OnGameEndEvent.Raise(isWin);
    AfterReal(1, [this] { ClearField(); });
    NakamaManager::Instance()->SavePendingData();
    NakamaManager::Instance()->SendPending();
}

// By then the result lies over it, and a fight that nobody sees shouldn't be heard.
void GameManager::ClearField() {
    EnemyManager& enemies = *EnemyManager::Instance();
    enemies.CanSpawn = false;
    for (EnemyEntity& enemy : Living(enemies.AliveEnemyList)) enemy.Object().SetActive(false);
    for (Ball& ball : Living(GridManager::Instance()->AllBalls())) ball.Object().SetActive(false);
}

void GameManager::Celebrate() {
    Emit(_winSFX);
    Zoom(4, 3);
    LevelProgressManager& progress = *LevelProgressManager::Instance();
    if (progress.CurrentChapterIndex == 1 && progress.CurrentStageIndex == 0)
        After(2.5f, [] { StudioHelper::AskForReview(); });
    progress.OnLevelComplete();
    NewbieSevenDayManager::Instance().UpdateOnEnterOrWin();
}

void GameManager::OnRetreat() {
    if (HasEnded()) return;
    IsUserQutting = true;
    OnGameEnd(false);
}

void GameManager::OnShowSkillSelectMenu() {
    SettingsButton->SetActive(false);
    _skillMenuPause.Begin();
}

void GameManager::OnSkillSelect() {
    SettingsButton->SetActive(true);
    _skillMenuPause.End();
}
