#pragma once

enum class EnemySpawnType { Random, Group };  // one after the other, or all at once in a block
enum class EnemyCategory { Enemy, Boss };

// One part of a wave: some enemies of one kind. "0:0:0:12:1.5:enemies/Walker:101" sends twelve of them, 1.5 s apart.
struct WaveEnemyInfo {
    static void Describe(Description& info);
    static WaveEnemyInfo Parse(std::string_view text);
    const struct EnemyConfig* GetEnemyConfig() const;  // its row, or none
    // The kills are those since the entry before it began, whichever entry the dead came from.
    bool IsDue(int kills, const WaveEnemyInfo& before) const {
        return static_cast<float>(kills) / static_cast<float>(before.SpawnCount) * 100 >=
               StartAfterPreviousWavePercentage;
    }

    float StartAfterPreviousWavePercentage = 0;  // of the entry before it: so many must be dead
    ::EnemySpawnType EnemySpawnType = ::EnemySpawnType::Random;
    ::EnemyCategory EnemyCategory = ::EnemyCategory::Enemy;
    int SpawnCount = 0;
    float SpawnDelayEnemy = 0;  // seconds between two of them
    Ref<TemplateFile> EnemyPrefab;
    int EnemyPrefabId = -1;  // of its row in EnemyConfig
};
