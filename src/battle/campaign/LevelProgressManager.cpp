#include "battle/campaign/LevelProgressManager.h"
#include "battle/board/GridData.h"
#include "config/ConfigManager.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "shop/PackageTriggerSystem.h"
#include "toolkit/Counters.h"
#include "toolkit/studio/StudioHelper.h"

static CloudChapterData& SavedPosition() { return NakamaManager::GetData<CloudChapterData>(); }

static const ChapterConfig* RowOfChapter(int chapterIndex) {
    const auto* table = ConfigManager::GetConfig<ChapterConfigTable>();
    return table ? table->FindRow(chapterIndex) : nullptr;
}

void LevelProgressManager::OnWake() {
    SingletonNonpersistent::OnWake();
    Init();
}

void LevelProgressManager::Init() {
    const CloudChapterData& saved = SavedPosition();
    CurrentChapterIndex = saved.ChapterIndex;
    CurrentStageIndex = saved.ChapterStageIndex;
    IncrementalStageIndex = saved.IncrementalStageIndex;
    IncrementalWaveIndex = saved.IncrementalWaveIndex;
    Take(GetTotalStagesToReach(CurrentChapterIndex, CurrentStageIndex));
    if (_currentLevelData && _currentLevelData->LevelIndex != CurrentStageIndex) {
        Log::Warning("[LevelProgressManager] Invalid stage index fixed: chapter=", CurrentChapterIndex, ", stage ",
                     CurrentStageIndex, " -> ", _currentLevelData->LevelIndex);
        CurrentStageIndex = _currentLevelData->LevelIndex;
        SavePosition();
    }
    StudioHelper::Init(CurrentChapterIndex, CurrentStageIndex);
}

void LevelProgressManager::Take(const StageProgressResult& place) {
    LoopCount = place.LoopCount;
    _currentChapterData = place.Chapter;
    _currentLevelData = place.Stage;
}

void LevelProgressManager::SavePosition() const {
    SavedPosition().UpdateChapterInfo(CurrentChapterIndex, CurrentStageIndex, IncrementalStageIndex);
}

// Once all chapters are played, those from LoopStartingChapter on follow again and again.
StageProgressResult LevelProgressManager::GetTotalStagesToReach(int targetChapterIndex, int targetStageIndex) const {
    const auto& chapters = LevelDataContainer::Instance().ChapterDataList;
    const int count = static_cast<int>(chapters.size());
    if (count == 0) return {};
    const int firstRepeated = std::min(LoopStartingChapter, count - 1), repeated = count - firstRepeated;
    const auto played = [&](int index) -> ChapterData& {
        return *chapters[static_cast<size_t>(index < count ? index : firstRepeated + (index - count) % repeated)];
    };

    const int target = std::max(targetChapterIndex, 0);
    StageProgressResult result{.LoopCount = target < count ? 0 : (target - count) / repeated + 1,
                               .Chapter = played(target)};
    for (int i = 0; i < target; ++i) result.TotalStages += static_cast<int>(played(i).LevelDataList.size());
    const auto& stages = result.Chapter->LevelDataList;
    const int stage = std::max(0, std::min(targetStageIndex, static_cast<int>(stages.size()) - 1));
    result.TotalStages += stage;
    if (!stages.empty()) result.Stage = *stages[static_cast<size_t>(stage)];
    return result;
}

const LevelConfig* LevelProgressManager::GetLevelConfigByLevelData(const LevelData* level) {
    return level ? level->GetConfig() : nullptr;
}

GridData* LevelProgressManager::GetGridData() const {
    const auto& repeatedBoards = LevelDataContainer::Instance().AllGridDataList;
    if (LoopCount > 0 && !repeatedBoards.empty())
        return Content::Get<GridData>(
            repeatedBoards[static_cast<size_t>(IncrementalStageIndex) % repeatedBoards.size()]);
    if (!_currentLevelData) return nullptr;
    const LevelConfig* config =
        RowOfChapter(CurrentChapterIndex) ? GetLevelConfigByLevelData(_currentLevelData) : nullptr;
    return Content::Get<GridData>(config ? std::string_view(config->GridInfo) : _currentLevelData->GridData);
}

void LevelProgressManager::OnLevelComplete() {
    // Another device's progress has arrived during the battle, and is further on.
    if (SavedPosition().IncrementalStageIndex > IncrementalStageIndex) return Init();
    ++CurrentStageIndex;
    ++IncrementalStageIndex;
    const ChapterConfig* chapter = RowOfChapter(CurrentChapterIndex);
    const size_t stageCount = chapter               ? chapter->ChapterLevelList.size()
                              : _currentChapterData ? _currentChapterData->LevelDataList.size()
                                                    : 0;
    if (CurrentStageIndex >= static_cast<int>(stageCount)) {
        ++CurrentChapterIndex;
        CurrentStageIndex = 0;
    }
    Take(GetTotalStagesToReach(CurrentChapterIndex, CurrentStageIndex));
    SavePosition();
    StudioHelper::Init(CurrentChapterIndex, CurrentStageIndex);
    PackageTriggerSystem::Instance().OnWinBattle();
}

void LevelProgressManager::OnWaveComplete() {
    IncrementalWaveIndex = SaturatedSum(std::max(IncrementalWaveIndex, SavedPosition().IncrementalWaveIndex), 1);
    SavedPosition().UpdateWaveInfo(IncrementalWaveIndex);
}

void LevelProgressManager::DebugSet(int chapter, int stageIndex) {
    const StageProgressResult place = GetTotalStagesToReach(chapter, stageIndex);
    CurrentChapterIndex = chapter;
    CurrentStageIndex = place.Stage ? place.Stage->LevelIndex : 0;
    IncrementalStageIndex = place.TotalStages;
    Take(place);
    SavePosition();
}
