#include "save/documents/CloudData.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "save/backend/NakamaManager.h"
#include "store/Preferences.h"
#include "store/SaveStore.h"

void CloudChapterData::Describe(Description& chapter) {
    chapter.FieldNamed<&CloudChapterData::ChapterIndex>("ch_d_ci");
    chapter.FieldNamed<&CloudChapterData::ChapterStageIndex>("ch_d_si");
    chapter.FieldNamed<&CloudChapterData::IncrementalStageIndex>("ch_d_isi");
    chapter.FieldNamed<&CloudChapterData::IncrementalWaveIndex>("ch_d_iwi");
}

void CloudChapterData::InitFromDefaults() {
    if (Preferences::GetInt("t4t_chapter_level") <= 0) return;
    ChapterIndex = Preferences::TakeInt("t4t_chapter_level");
    ChapterStageIndex = Preferences::TakeInt("t4t_current_level");
    IncrementalStageIndex = Preferences::TakeInt("t4t_incremental_level");
    IncrementalWaveIndex = Preferences::TakeInt("t4t_incremental_wave");
}

void CloudChapterData::BringIntoRange() {
    constexpr int LastChapter = 100'000, LastStage = 1000, MostInTotal = 1'000'000'000;  // far beyond any player
    ChapterIndex = std::clamp(ChapterIndex, 0, LastChapter);
    ChapterStageIndex = std::clamp(ChapterStageIndex, 0, LastStage);
    IncrementalStageIndex = std::clamp(IncrementalStageIndex, 0, MostInTotal);
    IncrementalWaveIndex = std::clamp(IncrementalWaveIndex, 0, MostInTotal);
}

int CloudChapterData::CompareTo(const ServerBaseData* other) const {
    const auto placeOf = [](const CloudChapterData& data) {
        return std::array{data.ChapterIndex, data.ChapterStageIndex, data.IncrementalWaveIndex};
    };
    const auto* place = dynamic_cast<const CloudChapterData*>(other);
    const auto order = placeOf(*this) <=> (place ? placeOf(*place) : std::array{0, 0, 0});
    return order > 0 ? 1 : order < 0 ? -1 : 0;
}

void CloudChapterData::UpdateChapterInfo(int chapterIndex, int chapterStageIndex, int incrementalStageIndex) {
    ChapterIndex = chapterIndex;
    ChapterStageIndex = chapterStageIndex;
    IncrementalStageIndex = incrementalStageIndex;
    Save();
}

void CloudChapterData::UpdateWaveInfo(int incrementalWaveIndex) {
    IncrementalWaveIndex = incrementalWaveIndex;
    Save();
}

std::pair<int, int> CloudChapterData::ConvertChapterIndexIfNeeded() {
    const int previous = ChapterIndex;
    if (const auto* row = ConfigManager::FindRow<ChapterConversionConfigTable>(previous)) ChapterIndex = row->New;
    if (ChapterIndex != previous) Save();
    return {previous, ChapterIndex};
}

namespace {
struct TutorialStepInfo {
    static void Describe(Description& step) {
        step.Fields<&TutorialStepInfo::TutorialStepType, &TutorialStepInfo::IsComplete>();
    }
    int TutorialStepType = 0;
    bool IsComplete = false;
};
}

void CloudTutorialData::Describe(Description& tutorials) {
    tutorials.FieldNamed<&CloudTutorialData::TutorialData>("tutorial_d");
}

void CloudTutorialData::UpdateLocalData() {
    constexpr const char* oldKey = "qj_tutorialSave";
    if (!SaveStore::Exists(oldKey) || Preferences::GetInt("qj_tutorialSaveKeyID") != 1) return;
    for (const TutorialStepInfo& step : SaveStore::Load<std::vector<TutorialStepInfo>>(oldKey))
        TutorialData[step.TutorialStepType] = step.IsComplete;
    NakamaManager::SaveNow(*this);
    SaveStore::Delete(oldKey);
}

bool CloudTutorialData::IsTutorialCompleted(int type) const {
    const bool* isCompleted = TutorialData.Find(type);
    return isCompleted && *isCompleted;
}

void CloudTutorialData::CompleteTutorial(int type) {
    TutorialData[type] = true;
    Save();
}
