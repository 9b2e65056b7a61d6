#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "battle/run/RunRecords.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UIRevive.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "skills/SelectedSkillsManager.h"
#include "store/SaveStore.h"

constexpr int MostSavedBalls = 99;  // far more than shop and skills give

void GameplaySessionData::Describe(Description& run) {
    using Run = GameplaySessionData;
    run.Fields<&Run::version, &Run::inGameCurrencyAmount, &Run::ballCount, &Run::waveNo, &Run::playerHealth,
               &Run::playerReviveCount, &Run::canResume, &Run::chapterIndex, &Run::stageIndex, &Run::ballPurchaseCount,
               &Run::experienceOrbCount, &Run::parts>();
}

bool GameplaySessionData::CanGoOn() const {
    const LevelProgressManager& place = *LevelProgressManager::Instance();
    return SavedRun::Exists() && canResume &&
           chapterIndex.value_or(place.CurrentChapterIndex) == place.CurrentChapterIndex &&
           stageIndex.value_or(place.CurrentStageIndex) == place.CurrentStageIndex;
}

void GameplaySessionData::GiveUp() {
    auto run = SaveStore::Load<GameplaySessionData>(SavedRun::SessionKey);
    SavedRun::Delete();
    if (!run.parts) return;
    RunRecords::KeepCounts(*run.parts);
    NakamaManager::GetData<CloudStatsData>().SyncGameCacheData();
}

void GameplayBattleProgressSaver::Describe(Description& saver) {
    BoardSaver::Describe(saver);
    saver.startOrder = -10;  // a declined run is gone before anybody else hears the answer
}

void GameplayBattleProgressSaver::Load() {
    GameplaySessionData& run = _playerGameplaySessionData;
    run = SaveStore::Load<GameplaySessionData>(SavedRun::SessionKey);
    run.ballCount = std::clamp(run.ballCount, 1, MostSavedBalls);
    run.playerReviveCount = std::max(run.playerReviveCount, 0);
    LoadBoard(SavedRun::BoardKey);
    inGameShopOptionSaver.Load();
    _isPreviousSaveGameAvailable = run.CanGoOn();
}

void GameplayBattleProgressSaver::OnStart() {
    using Saver = GameplayBattleProgressSaver;
    UiResumeUnfinishedGame::ResumeChoiceMade.Add<&Saver::OnResumeChoiceMade>(this);
    GridManager::Instance()->OnGridUpdateEvent.Add<&Saver::ReadyForSavingProgress>(this);
    UIOptionPanel::Instance()->uiBallPurchaseOption->OnBallPurchaseEvent.Add<&Saver::ReadyForSavingProgress>(this);
    GameManager::OnShopHideEvent.Add<&Saver::SaveProgress>(this);  // before the wave's start pays anything
    GameManager::OnWaveEndEvent.Add<&Saver::ReadyForSavingProgress>(this);
    GameManager::OnGameReviveEvent.Add<&Saver::OnGameRevive>(this);
    GameManager::OnGameEndEvent.Add<&SavedRun::Delete>();
    for (const Ref<Component>& component : World::Current().Root().GetAllInChildren<Component>(false))
        if (dynamic_cast<KeptInRun*>(component.Get())) _parts.push_back(component);
}

void GameplayBattleProgressSaver::KeepParts(RunRecord& parts) const {
    for (Component& part : Living(_parts)) dynamic_cast<KeptInRun&>(part).Keep(parts);
}

bool GameplayBattleProgressSaver::IsPreviousSavedGameAvailable() const {
    return _isPreviousSaveGameAvailable && !GameplayTutorialManager::IsTutorialLevel();
}

int GameplayBattleProgressSaver::GetBallPurchaseCount() const {
    return std::clamp(_playerGameplaySessionData.ballPurchaseCount.value_or(GetBallCount() - 1), 0, MostSavedBalls);
}

float GameplayBattleProgressSaver::GetPlayerHealth() const {
    const float saved = _playerGameplaySessionData.playerHealth;
    return saved > 0 ? saved : WallManager::Instance()->CurrentHealth();
}

void GameplayBattleProgressSaver::InItPlayerHealth() const {
    WallManager& wall = *WallManager::Instance();
    wall.SetCurrentHealthByForce(std::min(GetPlayerHealth(), wall.MaxHealth()));
}

void GameplayBattleProgressSaver::OnResumeChoiceMade(bool isResume) { isResume ? OnResumed() : ResetGameSessionData(); }

void GameplayBattleProgressSaver::OnResumed() {
    std::optional<RunRecord>& parts = _playerGameplaySessionData.parts;
    if (parts) return KeepParts(*parts);
    // An old record counts only what stands on the board.
    for (const PlayerGridArrangementData& piece : _playerGridArrangementDatas)
        if (piece.blockType == BlockType::Unit)
            InGameShopLogic::Instance()->inGameShopUnitDealManager.OnUnitPlaceOnGrid(piece.uniqueId);
}

void GameplayBattleProgressSaver::ResetGameSessionData() {
    _isPreviousSaveGameAvailable = false;
    _playerGridArrangementDatas.clear();
    _playerGameplaySessionData = {};
    inGameShopOptionSaver = {};
    GameplaySessionData::GiveUp();
}

void GameplayBattleProgressSaver::ReadyForSavingProgress() {
    if (GameManager::Instance()->isAllInitializeComplete && !GameManager::IsInState(GameState::Gameplay))
        _isSaveDue = true;
}

void GameplayBattleProgressSaver::OnLateFrame() {
    if (!_isSaveDue || GameManager::Instance()->UIRevive->IsOffered()) return;  // a fallen run is saved once revived
    if (!GameManager::IsInState(GameState::GameEnd)) inGameShopOptionSaver.SaveShopOptionItems();
    SaveProgress();
}

void GameplayBattleProgressSaver::SaveProgress() {
    _isSaveDue = false;
    if (!GameManager::Instance()->isAllInitializeComplete || GameManager::IsInState(GameState::GameEnd)) return;
    SavePlayerGridArrangement(SavedRun::BoardKey);
    ReadyForSavePlayerSessionData();
    GameManager::Instance()->SelectedSkillsManager->StoreSelectedSkillCount();
}

void GameplayBattleProgressSaver::ReadyForSavePlayerSessionData() {
    GameplaySessionData& run = _playerGameplaySessionData;
    run.inGameCurrencyAmount = std::trunc(CoinManager::Instance()->CurrentCoinAmount());
    run.ballCount = std::max(GridManager::Instance()->BallCount, 1);
    run.ballPurchaseCount = UIOptionPanel::Instance()->uiBallPurchaseOption->PurchaseCount();
    run.waveNo = WaveManager::Instance()->CurrentWaveIndex;
    run.playerHealth = WallManager::Instance()->CurrentHealth();
    run.playerReviveCount = GameManager::Instance()->UIRevive->GetReviveCount();
    run.chapterIndex = LevelProgressManager::Instance()->CurrentChapterIndex;
    run.stageIndex = LevelProgressManager::Instance()->CurrentStageIndex;
    run.experienceOrbCount = ExperienceOrbManager::Instance().GetExperienceOrbCount();
    KeepParts(run.parts.emplace());
    SavePlayerInGameSessionData();
}

// A run can't go on while its wall is down. If the game is closed now, this wave's kills count, too.
void GameplayBattleProgressSaver::OnGameRevive() const {
    GameplaySessionData fallen = _playerGameplaySessionData;
    fallen.canResume = false;
    if (fallen.parts) RunRecords::KeepCounts(*fallen.parts);
    SaveStore::Save(SavedRun::SessionKey, fallen);
}

// Coins and balls stay those of the wave's start: whoever leaves now earns this wave's again.
void GameplayBattleProgressSaver::OnRevived() {
    _playerGameplaySessionData.playerHealth = WallManager::Instance()->CurrentHealth();
    _playerGameplaySessionData.playerReviveCount = GameManager::Instance()->UIRevive->GetReviveCount();
    SavePlayerInGameSessionData();
}

void GameplayBattleProgressSaver::SavePlayerInGameSessionData() const {
    if (!GameManager::IsInState(GameState::GameEnd)) SaveStore::Save(SavedRun::SessionKey, _playerGameplaySessionData);
}
