#pragma once
#include "config/level/WaveInfo.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

class CanvasGroup;
class EnemyEntity;
class Label;
class LevelData;

// The waves of this run: which one is fought, and how many of its enemies must still die.
class WaveManager : public SingletonNonpersistent<WaveManager> {
public:
    static void Describe(Description& manager);

    WaveInfo& CurrentWaveInfo() { return AllWaveList[static_cast<size_t>(CurrentWaveIndex)]; }
    int TotalWaveCount() const { return static_cast<int>(AllWaveList.size()); }
    bool IsLastWave() const { return CurrentWaveIndex + 1 == TotalWaveCount(); }
    float WaveCompletetionPercent() const {
        return static_cast<float>(CurrentWaveIndex + 1) / static_cast<float>(TotalWaveCount()) * 100;
    }
    bool CurrentWaveHasBoss() const;

    void Initailize();
    void StartWave();
    void WaveEnd();
    void OnSpawnExtraEnemy();      // an enemy of this wave has brought another one
    void OnEnemyMissing();         // an announced one won't come
    void SetWaveIndex(int index);  // to the nearest one that there is
    void SetWaveText();

    int CurrentWaveIndex = 0;  // of the wave being fought, or the next one
    int TotalEnemyOnCurrentWave = 0;
    int RemainingEnemyOnCurrentWave = 0;  // may go below 0
    Ref<LevelData> currentLevelLevelData;
    std::vector<WaveInfo> AllWaveList;

private:
    void SetupWaveLength();
    void OnEnemyDeath(EnemyEntity& enemy);
    void OnStartSpawingWave(const WaveEnemyInfo& entry);
    bool IsCleared() const;
    void ShowRemaining();
    void ShowWaveBanner(std::string_view key);
    void ShowBossBanner();
    Routine ShowBanner(Ref<CanvasGroup> banner, float restSeconds);

    Ref<CanvasGroup> _waveCanvasGroup, _bossIncomingCanvasGroup;
    Ref<Label> _waveText, _waveProgressText, _enemyCountText;
    Ref<class Bar> _waveProgressBar;
    Ref<Signal> _bossIncomingSFX, _music, _bossMusic;  // the boss's own plays until his wave is over
    Routine _banner, _bossBanner;
    bool _isCurrentWaveActive = false;  // its banner has been shown
    bool _expOrbSpawnedThisWave = false;
    bool _bossSpawnedThisWave = false;
};
