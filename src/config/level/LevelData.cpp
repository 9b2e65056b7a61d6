/*
 * Joins a stage or chapter with its rows in the tables. GetConfig finds a stage's row through its
 * chapter, and GetWaveInfoList builds the waves from it once, keeping them until Init clears the
 * flag. The boss lookup and SetCoinEarning go through that list, so either may be what builds it.
 * Chapter getters prefer the row and fall back to the object's own value.
 */
#include "config/level/LevelData.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"

// The stage's indices aren't among the fields; LevelDataContainer::OnLoad sets them from its place
// in the lists.
void LevelData::Describe(Description& level) {
    level.Fields<&LevelData::WaveInfoList, &LevelData::PredefinedCellBlockList, &LevelData::GridData,
                 &LevelData::WinRewardList, &LevelData::agvEnemyPower, &LevelData::APS, &LevelData::RequiredPower,
                 &LevelData::InitialCoinAmount>();
}

void ChapterData::Describe(Description& chapter) {
    chapter.Fields<&ChapterData::ResistanceCount, &ChapterData::WeaknessCount, &ChapterData::LevelDataList>();
}

const LevelConfig* LevelData::GetConfig() const {
    const ChapterConfig* chapter = ConfigManager::FindRow<ChapterConfigTable>(ChapterIndex);
    // LevelIndex is a place in the chapter's list, not a row number, so it must be checked against
    // the list's size before use.
    const bool isListed = chapter && LevelIndex >= 0 && LevelIndex < static_cast<int>(chapter->ChapterLevelList.size());
    return isListed ? ConfigManager::FindRow<LevelConfigTable>(chapter->ChapterLevelList[LevelIndex]) : nullptr;
}

std::vector<WaveInfo>& LevelData::GetWaveInfoList() {
    // No row is looked up once the waves are loaded. Without a row the list is returned as it
    // stands, so waves from the stage's own file survive.
    const LevelConfig* config = _isLoadedWave ? nullptr : GetConfig();
    _isLoadedWave = true;
    if (!config) return WaveInfoList;

    WaveInfoList.clear();
    // Ids without a row are skipped, and waves are numbered by the list's size: if the second of
    // three is missing, the others get 0 and 1.
    for (const int id : config->WaveList)
        if (const WaveConfig* wave = ConfigManager::GetConfig<WaveConfigTable>()->GetRowData(id))
            WaveInfoList.push_back(
                WaveInfo::Parse(*wave, ChapterIndex, LevelIndex, static_cast<int>(WaveInfoList.size())));
    return WaveInfoList;
}

TemplateFile* LevelData::GetFinalBossPrefab() {
    const std::vector<WaveInfo>& waves = GetWaveInfoList();
    if (waves.empty()) return nullptr;
    const auto boss =
        std::ranges::find(waves.back().EnemyWaveInfoList, EnemyCategory::Boss, &WaveEnemyInfo::EnemyCategory);
    return boss == waves.back().EnemyWaveInfoList.end() ? nullptr : boss->EnemyPrefab.Get();
}

EnvironmentType ChapterData::GetEnvironmentType() const {
    const ChapterConfig* config = ConfigManager::FindRow<ChapterConfigTable>(ChapterIndex);
    return config ? static_cast<::EnvironmentType>(config->EnvironmentType) : EnvironmentType;
}
int ChapterData::GetWeaknessCount() const {
    const ChapterConfig* config = ConfigManager::FindRow<ChapterConfigTable>(ChapterIndex);
    return config ? config->WeaknessCount : WeaknessCount;
}
int ChapterData::GetResistanceCount() const {
    const ChapterConfig* config = ConfigManager::FindRow<ChapterConfigTable>(ChapterIndex);
    return config ? config->ResistanceCount : ResistanceCount;
}

void LevelData::SetCoinEarning(const LevelDataContainer& container) {
    constexpr int FirstChaptersIncome = 50;
    for (WaveInfo& wave : GetWaveInfoList()) {
        if (ChapterIndex == 0) wave.TotalIncome = FirstChaptersIncome;
        else wave.RecalculateEarning(container);
    }
}
