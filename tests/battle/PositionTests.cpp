/*
 * Checks how a position in the campaign becomes a chapter and stage to play, and how it is kept. A
 * SmallCampaign loads a made-up set of chapters and starts cloud data that isn't saved. Each call
 * of Progress then makes a new LevelProgressManager, which takes its position from that data, so
 * what is stored has to be changed before the call.
 */
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/Register.h"
#include "config/level/LevelDataContainer.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudDataManager.h"
#include <doctest/doctest.h>

// Six chapters of 1, 2, 3, 2, 2 and 4 stages; the last three repeat. Only the first one has a row in the tables.
struct SmallCampaign {
    SmallCampaign() {
        RegisterConfig();
        Content::Open({});
        Content::Put("config/Level Data Container.json", R"({"LevelDataContainer": {"ChapterDataList": [
            {"LevelDataList": [{}]}, {"LevelDataList": [{}, {}]}, {"LevelDataList": [{}, {}, {}]},
            {"LevelDataList": [{}, {}]}, {"LevelDataList": [{}, {}]}, {"LevelDataList": [{}, {}, {}, {}]}]}})");
        Content::Put("config/tables/ChapterConfig.csv", "0,1,0,0,0,0,0,");
        Content::Put("config/tables/LevelConfig.csv", "1,,,layouts/First,,1,0,0,3,50,80,0,0");
        const Mistakes missingTables;
        ConfigManager::LoadAll();
        CloudDataManager::StartUnsaved();
    }
    static CloudChapterData& Saved() { return NakamaManager::GetData<CloudChapterData>(); }
    LevelProgressManager& Progress() { return world.Root().AddChild("Progress").Add<LevelProgressManager>(); }

    // As a member it is made before the constructor's body runs, so it also hears what is reported
    // while loading.
    Log::Capture log;
    World world;
};

// Chapters 0 to 5 have 14 stages, and the loop of chapters 3 to 5 has 8. Chapter 9 is thus chapter
// 3 in its second loop, and its stage 1 comes after 14 + 8 + 1 = 23 stages. A stage beyond its
// chapter becomes the last one: stage 9 of chapter 2 is played as stage 2.
TEST_CASE("after the last chapter the later ones repeat") {
    SmallCampaign campaign;
    const LevelProgressManager& progress = campaign.Progress();
    struct {
        int chapter, stage, playedChapter, playedStage, loops, stages;
    } cases[] = {
        {0, 0, 0, 0, 0, 0},  {2, 1, 2, 1, 0, 4},  {2, 9, 2, 2, 0, 5},  {5, 3, 5, 3, 0, 13},
        {6, 0, 3, 0, 1, 14}, {8, 2, 5, 2, 1, 20}, {9, 1, 3, 1, 2, 23}, {12, 0, 3, 0, 3, 30},
    };
    for (const auto& expected : cases) {
        CAPTURE(expected.chapter);
        const StageProgressResult place = progress.GetTotalStagesToReach(expected.chapter, expected.stage);
        CHECK(place.Chapter->ChapterIndex == expected.playedChapter);
        CHECK(place.Stage->LevelIndex == expected.playedStage);
        CHECK(place.LoopCount == expected.loops);
        CHECK(place.TotalStages == expected.stages);
    }
}

TEST_CASE("without chapters that repeat the last one is played again") {
    SmallCampaign campaign;
    LevelProgressManager& progress = campaign.Progress();
    // The last chapter is 5, so a loop from 6 is empty. Each further chapter then counts as a loop
    // of its own: 8 is the third after 5.
    progress.LoopStartingChapter = 6;
    for (const int chapter : {6, 7, 20}) CHECK(progress.GetTotalStagesToReach(chapter, 0).Chapter->ChapterIndex == 5);
    CHECK(progress.GetTotalStagesToReach(8, 0).LoopCount == 3);
}

TEST_CASE("a won stage leads to the next one, which is kept") {
    SmallCampaign campaign;
    LevelProgressManager& progress = campaign.Progress();
    // Chapter 0 has a single stage, so the first win already leads to chapter 1; its two stages
    // then take two wins.
    progress.OnLevelComplete();
    progress.OnWaveComplete();
    CHECK(progress.CurrentChapterIndex == 1);
    CHECK(progress.CurrentStageIndex == 0);
    progress.OnLevelComplete();
    CHECK(progress.CurrentStageIndex == 1);
    progress.OnLevelComplete();
    CHECK(progress.CurrentChapterIndex == 2);
    CHECK(progress.GetCurrentLevelData()->ChapterIndex == 2);

    // A second manager knows nothing of the first one but what was stored: three stages won and
    // one wave cleared.
    const LevelProgressManager& later = campaign.Progress();
    CHECK(later.CurrentChapterIndex == 2);
    CHECK(later.IncrementalStageIndex == 3);
    CHECK(later.IncrementalWaveIndex == 1);
}

TEST_CASE("a stored stage that there isn't is put right") {
    SmallCampaign campaign;
    // Chapter 3 has two stages, so 7 is cut to the last index, 1. The stored value is corrected
    // too, not just the one in use.
    campaign.Saved().UpdateChapterInfo(3, 7, 0);
    const LevelProgressManager& progress = campaign.Progress();
    CHECK(progress.CurrentStageIndex == 1);
    CHECK(campaign.Saved().ChapterStageIndex == 1);
    CHECK(campaign.log.Has("[LevelProgressManager] Invalid stage index fixed: chapter=3, stage 7 -> 1"));
}
