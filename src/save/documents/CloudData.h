#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

// The smaller documents of the player's progress.

// The place in the campaign. Most features go by its chapter when they open.
class CloudChapterData : public ServerBaseData {
public:
    static void Describe(Description& chapter);
    void UpdateChapterInfo(int chapterIndex, int chapterStageIndex, int incrementalStageIndex);
    void UpdateWaveInfo(int incrementalWaveIndex);
    std::pair<int, int> ConvertChapterIndexIfNeeded();  // of an older version; answers it before and after
    int CompareTo(const ServerBaseData* other) const override;

    int ChapterIndex = 0, ChapterStageIndex = 0;
    int IncrementalStageIndex = 0;  // stages won in total
    int IncrementalWaveIndex = 0;   // waves cleared in total

private:
    void InitFromDefaults() override;
    void BringIntoRange() override;
};

// Which of the lobby's tutorials were completed, by their types.
class CloudTutorialData : public ServerBaseData {
public:
    static void Describe(Description& tutorials);
    void UpdateLocalData();  // takes over what an older version of the game kept elsewhere
    bool IsTutorialCompleted(int type) const;
    void CompleteTutorial(int type);

    Dictionary<int, bool> TutorialData;
};
