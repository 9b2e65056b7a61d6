#pragma once
#include "toolkit/Singletons.h"

class ChapterData;
class GridData;
class LevelData;
struct LevelConfig;

// What lies at a place of the campaign, and how many stages lead there.
struct StageProgressResult {
    int TotalStages = 0;
    int LoopCount = 0;  // laps of the last chapters, once all have been played
    Ref<ChapterData> Chapter;
    Ref<LevelData> Stage;
};

// The player's place in the campaign: that of the current battle, or of the next one.
class LevelProgressManager : public SingletonNonpersistent<LevelProgressManager> {
public:
    void Init();  // from the saved progress
    StageProgressResult GetTotalStagesToReach(int targetChapterIndex, int targetStageIndex) const;
    static const LevelConfig* GetLevelConfigByLevelData(const LevelData* level);  // its row, or none
    ChapterData* GetCurrentChapterData() const { return _currentChapterData; }
    LevelData* GetCurrentLevelData() const { return _currentLevelData; }
    GridData* GetGridData() const;  // the board of the current stage
    void OnLevelComplete();
    void OnWaveComplete();
    void DebugSet(int chapter, int stageIndex);

    int CurrentChapterIndex = 0;    // goes on counting when the last chapters repeat
    int CurrentStageIndex = 0;      // within its chapter
    int IncrementalStageIndex = 0;  // stages won in total
    int LoopCount = 0;              // how often the campaign was finished
    int LoopStartingChapter = 3;    // the first one that repeats
    int IncrementalWaveIndex = 0;   // waves cleared in total

private:
    void OnWake() override;
    void Take(const StageProgressResult& place);
    void SavePosition() const;

    Ref<ChapterData> _currentChapterData;
    Ref<LevelData> _currentLevelData;
};
