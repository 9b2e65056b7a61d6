#include "config/level/WaveInfo.h"
#include "base/Numbers.h"
#include "config/ConfigManager.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"

void WaveInfo::Describe(Description& wave) {
    wave.Fields<&WaveInfo::EnemyWaveInfoList, &WaveInfo::IsExtra, &WaveInfo::ChapterIndex, &WaveInfo::LevelIndex,
                &WaveInfo::WaveIndex, &WaveInfo::TotalExp, &WaveInfo::PredefinedSkillList, &WaveInfo::TotalIncome,
                &WaveInfo::AttackRatio, &WaveInfo::HpRatio, &WaveInfo::TotalCoin>();
}

WaveInfo WaveInfo::Parse(const WaveConfig& config, int chapterIndex, int levelIndex, int waveIndex) {
    WaveInfo wave;
    wave.ChapterIndex = chapterIndex;
    wave.LevelIndex = levelIndex;
    wave.WaveIndex = waveIndex;
    wave.Refresh(config);
    return wave;
}

void WaveInfo::Refresh(const WaveConfig& config) {
    EnemyWaveInfoList = config.EnemyWaveInfoList;
    IsExtra = config.IsExtra;
    TotalExp = config.TotalExp;
    AttackRatio = config.AttackRatio;
    HpRatio = config.HpRatio;
    TotalCoin = static_cast<float>(config.TotalCoin);
    PredefinedSkillList.clear();
    for (const std::string& skill : config.PredefinedSkillList)
        PredefinedSkillList.emplace_back(Content::Find<Asset>(skill));
    _expPerWeight = std::numeric_limits<float>::quiet_NaN();
}

bool WaveInfo::CanEnd() const {
    int left = 0;
    for (size_t next = 1; next < EnemyWaveInfoList.size(); ++next) {
        const WaveEnemyInfo& before = EnemyWaveInfoList[next - 1];
        left += before.SpawnCount;
        int kills = 1;
        while (kills <= left && !EnemyWaveInfoList[next].IsDue(kills, before)) ++kills;
        left -= kills;
        if (left < 0) return false;
    }
    return true;
}

int WaveInfo::GetTotalEnemyCount() const {
    int count = 0;
    for (const WaveEnemyInfo& enemies : EnemyWaveInfoList) count += enemies.SpawnCount;
    return count;
}

float WaveInfo::CalculateTotalDuration() const {
    float seconds = 0;
    for (const WaveEnemyInfo& enemies : EnemyWaveInfoList)
        seconds += enemies.SpawnDelayEnemy * static_cast<float>(enemies.SpawnCount);
    return seconds;
}

// The first wave's income is also the lowest. Chapters 2 to 7 add more and more to it.
void WaveInfo::RecalculateEarning(const LevelDataContainer& container) {
    const std::vector<int>& incomes = container.EarningRangePerWaveList;
    if (incomes.empty()) return;
    const int steps = ChapterIndex < 2 ? 0 : std::min(ChapterIndex, 7) - 1;
    const int base = incomes[std::clamp(WaveIndex, 0, static_cast<int>(incomes.size()) - 1)];
    const float income = static_cast<float>(base) + container.PerLevelEarningIncrase * static_cast<float>(steps);
    const auto least = static_cast<float>(incomes[0]);
    TotalIncome = ToInt(income < least ? least : std::min(income, container.MaxEarning));
}

static int WeightOf(int enemyConfigId) {
    const EnemyConfig* enemy = ConfigManager::FindRow<EnemyConfigTable>(enemyConfigId);
    return enemy ? enemy->Exp : 0;
}

float WaveInfo::GetExp(int enemyConfigId) {
    if (std::isnan(_expPerWeight)) _expPerWeight = GetMonsterExp();
    return static_cast<float>(WeightOf(enemyConfigId)) * _expPerWeight;
}

// An enemy without a number leaves the whole wave without experience.
float WaveInfo::GetMonsterExp() const {
    int64_t weight = 0;
    for (const WaveEnemyInfo& enemies : EnemyWaveInfoList) {
        if (enemies.EnemyPrefabId == -1) return 0;
        weight += int64_t(WeightOf(enemies.EnemyPrefabId)) * enemies.SpawnCount;
    }
    return weight > 0 ? static_cast<float>(TotalExp) / static_cast<float>(weight) : 0;
}
