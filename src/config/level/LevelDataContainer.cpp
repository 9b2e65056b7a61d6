/*
 * Holds the campaign's chapters and stages and gives each its place. OnLoad writes the indices
 * that LevelData uses to find its rows, so it has to run before stages are asked for their
 * configuration. Positions can also be turned into one running number.
 */
#include "config/level/LevelDataContainer.h"
#include "config/SharedAsset.h"

void LevelDataContainer::Describe(Description& container) {
    container.Fields<&LevelDataContainer::TooManyUnitsCheck, &LevelDataContainer::TestConfigData,
                     &LevelDataContainer::EarningRangePerWaveList, &LevelDataContainer::MaxEarning,
                     &LevelDataContainer::PerLevelEarningIncrase, &LevelDataContainer::ChapterDataList,
                     &LevelDataContainer::AllGridDataList>();
}

LevelDataContainer& LevelDataContainer::Instance() {
    return SharedAsset<LevelDataContainer>("config/Level Data Container");
}

void LevelDataContainer::OnLoad() {
    int globalID = 0;
    for (size_t i = 0; i < ChapterDataList.size(); ++i) {
        ChapterData& chapter = *ChapterDataList[i];
        chapter.ChapterIndex = static_cast<int>(i);
        // Chapter 0 gets Paper, and the later ones go round Summer, Autumn and Winter, so chapter
        // 4 is Summer again.
        chapter.EnvironmentType = static_cast<EnvironmentType>(i == 0 ? 0 : (i - 1) % 3 + 1);
        for (size_t n = 0; n < chapter.LevelDataList.size(); ++n) {
            LevelData& level = *chapter.LevelDataList[n];
            level.GlobalID = globalID++;
            level.ChapterIndex = chapter.ChapterIndex;
            level.LevelIndex = static_cast<int>(n);
        }
    }
}

// With chapters of 5 and 10 stages, chapter 1 and stage 3 give 5 + 3 = 8, which equals that
// stage's GlobalID. Indices too high are held at the last chapter or stage; a negative chapter
// gives 0.
int LevelDataContainer::GetIncrementalStageIndex(int chapterIndex, int stageIndex) const {
    if (ChapterDataList.empty() || chapterIndex < 0) return 0;
    const size_t chapter = std::min<size_t>(chapterIndex, ChapterDataList.size() - 1);
    int index = 0;
    for (size_t i = 0; i < chapter; ++i) index += static_cast<int>(ChapterDataList[i]->LevelDataList.size());
    const int lastStage = static_cast<int>(ChapterDataList[chapter]->LevelDataList.size()) - 1;
    return index + std::max(0, std::min(stageIndex, lastStage));
}

// A new path replaces the table's earlier one, and tables not mentioned keep theirs.
void LevelDataContainer::AddTestConfigData(const std::map<std::string, std::string>& newData) {
    for (const auto& [table, path] : newData)
        if (path != "config/v1120/WaveConfig112010") TestConfigData[table] = path;  // a text that was withdrawn
}
