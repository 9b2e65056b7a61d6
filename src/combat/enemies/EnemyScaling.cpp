/*
 * Works out an enemy's health, attack, speed and experience from the current wave, level and
 * campaign progress. InThisWave gathers them and leaves the health to GetBaseHealth, which uses
 * the tables if the wave has a health ratio and this object's own increases otherwise. It needs
 * the wave and progress managers to exist.
 */
#include "combat/enemies/EnemyScaling.h"
#include "battle/WaveManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/Damagable.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "combat/enemies/EnemyEntity.h"
#include "config/ConfigManager.h"
#include "config/level/LevelData.h"
#include "config/tables/CampaignTables.h"

constexpr int LastCalmWave = 7;        // those after it walk faster
constexpr float HastePerWave = 0.15f;  // a share of their speed

void EnemyScaling::Describe(Description& scaling) {
    scaling.Fields<&EnemyScaling::PerLevelHpIncrease, &EnemyScaling::PerChapterHpIncrease,
                   &EnemyScaling::ExtraHealthMultiplierOnLoop, &EnemyScaling::ChangeColorOnLoop,
                   &EnemyScaling::LoopColorList>();
}

EnemyStrength EnemyScaling::InThisWave(const EnemyEntity& enemy) {
    // Read once and kept for later lives, so the first call must come before anything scales this
    // Health.
    if (_defaultHealth < 0) _defaultHealth = enemy.Damagable->Health;
    WaveManager& waves = *WaveManager::Instance();
    WaveInfo& wave = waves.CurrentWaveInfo();
    const EnemyConfig* config = ConfigManager::FindRow<EnemyConfigTable>(enemy.EnemyConfigID);
    const LevelConfig* level =
        LevelProgressManager::GetLevelConfigByLevelData(LevelProgressManager::Instance()->GetCurrentLevelData());
    // Wave index 7 still walks at normal speed; index 9 gives 2 hasty waves and a factor of 1.3.
    const auto hastyWaves = static_cast<float>(std::max(0, waves.CurrentWaveIndex - LastCalmWave));
    return {.health = GetBaseHealth(wave, config) * (level ? level->LevelHPMultiplier : 1),
            .attack = config && wave.AttackRatio > 0 ? config->Atk * wave.AttackRatio : enemy.AttackSystem->Damage,
            .speed = enemy.Speed * (1 + HastePerWave * hastyWaves),
            .exp = wave.GetExp(enemy.EnemyConfigID)};
}

float EnemyScaling::GetBaseHealth(const WaveInfo& wave, const EnemyConfig* config) const {
    const LevelProgressManager& progress = *LevelProgressManager::Instance();
    const auto chapter = static_cast<float>(progress.CurrentChapterIndex);
    if (config && wave.HpRatio > 0) {
        const LoopDiffConfig* loop = GetLoopDiffConfig(progress.CurrentChapterIndex);
        if (!loop) return config->Hp * wave.HpRatio;
        // With a loop row the wave's ratio only opens this branch and isn't multiplied in. Hp 100
        // with multipliers 1, 0.1 and 0.01 in chapter 3, stage 2, wave 5 gives 100 * 3.25 = 325.
        return config->Hp * (loop->ChapterMultiplier * chapter +
                             loop->LevelMultiplier * static_cast<float>(progress.CurrentStageIndex) +
                             loop->WaveMultiplier * static_cast<float>(WaveManager::Instance()->CurrentWaveIndex));
    }
    // The increases add up first, then the loops multiply the sum: 190 with an extra of 0.5 after
    // 2 loops becomes 380.
    const float health = _defaultHealth + PerLevelHpIncrease * static_cast<float>(progress.IncrementalStageIndex) +
                         PerChapterHpIncrease * chapter;
    return health * (1 + ExtraHealthMultiplierOnLoop * static_cast<float>(progress.LoopCount));
}

// The last row whose first chapter has come; none before that of row 1.
const LoopDiffConfig* EnemyScaling::GetLoopDiffConfig(int chapterIndex) {
    const auto* first = ConfigManager::FindRow<LoopDiffConfigTable>(1);
    const LoopDiffConfig* found = nullptr;
    if (!first || chapterIndex < first->PrefabName) return found;
    // Looks at all rows, so their order doesn't matter: with starts at 5, 8 and 12, chapter 9
    // finds the one at 8.
    for (const LoopDiffConfig& row : ConfigManager::GetConfig<LoopDiffConfigTable>()->Rows())
        if (row.PrefabName <= chapterIndex && (!found || row.PrefabName > found->PrefabName)) found = &row;
    return found;
}

std::optional<Colour> EnemyScaling::LoopColor() const {
    const auto* progress = LevelProgressManager::Instance();
    if (!ChangeColorOnLoop || !progress || LoopColorList.empty()) return {};
    const int last = static_cast<int>(LoopColorList.size()) - 1;
    // Loops beyond the list keep its last colour.
    return LoopColorList[static_cast<size_t>(std::clamp(progress->LoopCount, 0, last))];
}
