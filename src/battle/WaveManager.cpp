#include "battle/WaveManager.h"
#include "base/Numbers.h"
#include "battle/GameManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/RunReport.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/MasterConfig.h"
#include "config/level/LevelData.h"
#include "rewards/ExperienceOrbManager.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

constexpr size_t ShortRun = 10;  // waves of a run that is neither left as it is nor freed of its extra ones
constexpr float OutsideLeft = -900, OutsideRight = 900;  // where banners come from and go to, in pixels

void WaveManager::Describe(Description& manager) {
    manager.Fields<&WaveManager::_waveCanvasGroup, &WaveManager::_bossIncomingCanvasGroup, &WaveManager::_waveText,
                   &WaveManager::_waveProgressText, &WaveManager::_enemyCountText, &WaveManager::_waveProgressBar,
                   &WaveManager::_bossIncomingSFX, &WaveManager::_music, &WaveManager::_bossMusic>();
}

bool WaveManager::CurrentWaveHasBoss() const {
    const auto index = static_cast<size_t>(CurrentWaveIndex);
    const auto isBoss = [](const WaveEnemyInfo& entry) { return entry.EnemyCategory == EnemyCategory::Boss; };
    return index < AllWaveList.size() && std::ranges::any_of(AllWaveList[index].EnemyWaveInfoList, isBoss);
}

void WaveManager::Initailize() {
    currentLevelLevelData = LevelProgressManager::Instance()->GetCurrentLevelData();
    currentLevelLevelData->Init();
    SetupWaveLength();
    // The stage may have become shorter since.
    SetWaveIndex(GameManager::Instance()->GameplayBattleProgressSaver->GetCurrentWaveIndex());
    SetWaveText();
    EnemyManager::Instance()->OnEnemyDeathEvent.Add<&WaveManager::OnEnemyDeath>(this);
    EnemyManager::Instance()->OnStartSpawingWaveEvent.Add<&WaveManager::OnStartSpawingWave>(this);
    Emit(_music);
}

void WaveManager::SetupWaveLength() {
    MasterConfig& config = MasterConfig::Instance();
    const std::vector<WaveInfo>& all = currentLevelLevelData->GetWaveInfoList();
    if (!config.WaveDefaultLength && !config.WaveAllTenLength && !config.WaveLongerLength)
        config.WaveDefaultLength = true;
    AllWaveList = all;
    if (config.WaveDefaultLength) std::erase_if(AllWaveList, &WaveInfo::IsExtra);
    else if (config.WaveAllTenLength && all.size() > ShortRun) AllWaveList.resize(ShortRun);
    if (AllWaveList.empty()) AllWaveList.resize(1);
    if (!all.empty()) AllWaveList.back() = all.back();  // the last wave of the stage always closes the run
}

void WaveManager::StartWave() {
    if (GameManager::IsInState(GameState::GameEnd)) return;
    EnemyManager* enemies = EnemyManager::Instance();
    enemies->CanSpawn = true;
    enemies->ClearActiveSpawns();
    _expOrbSpawnedThisWave = _bossSpawnedThisWave = false;
    TotalEnemyOnCurrentWave = RemainingEnemyOnCurrentWave = CurrentWaveInfo().GetTotalEnemyCount();
    SetWaveText();
    ShowRemaining();
    GameManager::Instance()->OnWaveStart(CurrentWaveIndex);
    enemies->StartWave(CurrentWaveIndex, CurrentWaveInfo());
    RunReport::OnGameStarted();
}

void WaveManager::OnStartSpawingWave(const WaveEnemyInfo& entry) {
    if (entry.EnemyCategory == EnemyCategory::Boss) {
        if (entry.SpawnCount > 0) _bossSpawnedThisWave = true;
        ShowBossBanner();
    } else if (!_isCurrentWaveActive) {
        ShowWaveBanner("Gameplay.Wave.Start");
    }
    _isCurrentWaveActive = true;
}

void WaveManager::OnSpawnExtraEnemy() {
    ++RemainingEnemyOnCurrentWave;
    ShowRemaining();
}

void WaveManager::OnEnemyDeath(EnemyEntity& enemy) {
    --RemainingEnemyOnCurrentWave;
    ShowRemaining();
    if (!_expOrbSpawnedThisWave && (_bossSpawnedThisWave ? enemy.EnemyCategory == EnemyCategory::Boss : IsCleared())) {
        _expOrbSpawnedThisWave = true;
        ExperienceOrbManager::Instance().SpawnExperienceOrb(enemy.Object(), IsLastWave());
    }
    if (IsCleared()) WaveEnd();
}

void WaveManager::OnEnemyMissing() {
    --RemainingEnemyOnCurrentWave;
    ShowRemaining();
    if (IsCleared()) WaveEnd();
}

bool WaveManager::IsCleared() const {
    return RemainingEnemyOnCurrentWave <= 0 && EnemyManager::Instance()->AliveEnemyCount() <= 0;
}

void WaveManager::WaveEnd() {
    if (GameManager::IsInState(GameState::GameEnd)) return;
    TotalEnemyOnCurrentWave = RemainingEnemyOnCurrentWave = 0;
    _isCurrentWaveActive = false;
    if (_bossSpawnedThisWave) Emit(_music);
    GameManager::Instance()->OnWaveEnd(CurrentWaveIndex);
    if (!GameManager::IsInState(GameState::GameEnd)) {
        ShowWaveBanner("Gameplay.Wave.Complete");
        SetWaveIndex(CurrentWaveIndex + 1);
        AfterReal(1, [this] { SetWaveText(); });
    }
    LevelProgressManager::Instance()->OnWaveComplete();
}

void WaveManager::SetWaveIndex(int index) { CurrentWaveIndex = std::max(0, std::min(index, TotalWaveCount() - 1)); }

void WaveManager::SetWaveText() {
    _waveProgressText->text = Text(Translated("l.wave"), " ", CurrentWaveIndex + 1, " / ", TotalWaveCount());
    if (_waveProgressBar)
        _waveProgressBar->Set(static_cast<float>(CurrentWaveIndex) / static_cast<float>(TotalWaveCount()), 0.3f);
}

void WaveManager::ShowRemaining() { _enemyCountText->text = Text(std::max(RemainingEnemyOnCurrentWave, 0)); }

void WaveManager::ShowWaveBanner(std::string_view key) {
    _waveText->text = Translated(key, {CurrentWaveIndex + 1});
    _banner.Stop();
    _banner = ShowBanner(_waveCanvasGroup, 0.7f);
}

void WaveManager::ShowBossBanner() {
    Emit(_bossIncomingSFX);
    Emit(_bossMusic);
    _bossBanner.Stop();
    _bossBanner = ShowBanner(_bossIncomingCanvasGroup, 1.4f);
}

// In from the left, a moment in the middle, out to the right. It waits while something holds the battle and covers it.
Routine WaveManager::ShowBanner(Ref<CanvasGroup> banner, float restSeconds) {
    SceneObject& body = banner->Object();
    Tweens::KillAll(body);
    Tweens::KillAll(*banner);
    const float y = body.position.y;
    body.SetActive(true);
    body.scale = {1, 1, 1};
    body.position.x = OutsideLeft;
    banner->alpha = 0;
    Tween::PunchScale(body, {0.1f, 0.1f}, 0.5f, 3);
    Tween::To<&CanvasGroup::alpha>(*banner, 1, 0.2f);
    Tween::MoveLocal(body, {0, y}, 0.4f);
    co_await GameSeconds(0.4f);
    if (banner == _bossIncomingCanvasGroup) Tween::ShakePosition(banner->Object(), {30, 30}, 0.5f, 30);
    for (float rested = 0; rested < restSeconds; rested += Time::Step() > 0 ? Time::RealStep() : 0)
        co_await NextFrame();
    Tween::PunchScale(banner->Object(), {0.1f, 0.1f}, 0.5f, 3);
    Tween::To<&CanvasGroup::alpha>(*banner, 0, 0.2f).After(0.2f);
    Tween::MoveLocal(banner->Object(), {OutsideRight, banner->Object().position.y}, 0.3f).After(0.2f);
    co_await GameSeconds(0.5f);
    banner->Object().SetActive(false);
}
