#pragma once
#include "config/level/WaveEnemyInfo.h"
#include <limits>

// One wave as a battle plays it.
struct WaveInfo {
    static void Describe(Description& wave);
    static WaveInfo Parse(const struct WaveConfig& config, int chapterIndex, int levelIndex, int waveIndex);
    void Refresh(const WaveConfig& config);  // takes over all that the row says

    int GetTotalEnemyCount() const;
    bool CanEnd() const;  // no entry waits for more kills than those before it leave
    void RecalculateEarning(const class LevelDataContainer& container);
    float GetExp(int enemyConfigId);       // of one such enemy: all of the wave together yield TotalExp
    float CalculateTotalDuration() const;  // seconds in which its enemies come, if nobody kills any

    std::vector<WaveEnemyInfo> EnemyWaveInfoList;  // in the order in which they come
    bool IsExtra = false;                          // only the longer wave plans play it
    int ChapterIndex = 0, LevelIndex = 0, WaveIndex = 0;
    int TotalExp = 0;
    std::vector<Ref<Asset>> PredefinedSkillList;  // empty where there is no such skill
    int TotalIncome = 0;                          // coins, shared among the kills
    float AttackRatio = 0, HpRatio = 0;
    float TotalCoin = 0;

private:
    float GetMonsterExp() const;                                    // for each unit of weight
    float _expPerWeight = std::numeric_limits<float>::quiet_NaN();  // once it is known
};
