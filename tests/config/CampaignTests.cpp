/*
 * Feeds short config texts to the loader and checks the stages, earnings, exports, pictures and
 * card shares that come of them. Texts go in through Content::Put, ConfigManager::LoadAll turns
 * them into tables and constants, and the checks then ask LevelDataContainer, ConfigManager or the
 * data types themselves. Content and configuration are shared by the whole process, so a test that
 * needs texts first opens an empty Content. Hooks that a test replaces are put back at its end.
 */
#include "assets/Content.h"
#include "config/ConfigManager.h"
#include "config/MasterConfig.h"
#include "config/RarityChanceData.h"
#include "config/RarityData.h"
#include "config/Register.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/TaskTables.h"
#include "engine/Register.h"
#include "toolkit/UniqueKey.h"
#include "trial/CampaignReports.h"
#include <doctest/doctest.h>

static void Reload() {
    // Gathers what the load reports while it lives, since these tests supply just a few of the
    // texts that LoadAll looks for. It goes away with this function, so a test that wants to see
    // the mistakes has to hold its own.
    const Mistakes missingFiles;
    ConfigManager::LoadAll();
}

// Content with nothing in it but these files.
static void LoadOnly(std::initializer_list<std::pair<const char*, const char*>> files) {
    // The order counts: types are registered and the old content is gone before the texts are put
    // in, and the load comes last because it reads what is there by then.
    RegisterConfig();
    Content::Open({});
    for (const auto& [file, text] : files) Content::Put(file, text);
    Reload();
}

// Two chapters with 2 and 3 stages. The earnings and the stage counts expected below follow from
// these numbers, so a change here changes them too.
constexpr std::pair<const char*, const char*> container{"config/Level Data Container.json", R"({"LevelDataContainer": {
    "EarningRangePerWaveList": [20, 25, 30], "PerLevelEarningIncrase": 5,
    "ChapterDataList": [{"LevelDataList": [{}, {}]}, {"LevelDataList": [{}, {}, {}], "WeaknessCount": 7}]}})"};

TEST_CASE("a stage is built from its rows") {
    // Chapter row 0 names stages 10 and 11, stage row 10 names waves 1 and 2, and each wave lists
    // its enemies as entries parted by '|'. The last part of an entry is the id of a row in
    // EnemyConfig.
    LoadOnly({container,
              {"config/tables/ChapterConfig.csv", "0,10|11,1,2,3,0,0,"},
              {"config/tables/LevelConfig.csv", "10,1|2,,layouts/First,,1,0,0,0,0,0,0,0"},
              {"config/tables/WaveConfig.csv",
               "1,0:0:0:10:1.5:enemies/Walker:101|50:1:0:2:0:enemies/Runner:102,,,1,1,200,\n"
               "2,0:1:1:1:0:enemies/Boss:103|0:1:0:3:0:enemies/Nobody:-1,true,skills/None,1,1,200,\n"},
              {"config/tables/EnemyConfig.csv", "101,,,0,1,1,1,\n102,,,0,1,1,5,\n103,,,1,1,1,1,"},
              {"enemies/Boss.json", R"({"name": "Boss"})"}});
    ChapterData& chapter = *LevelDataContainer::Instance().ChapterDataList[0];
    CHECK(chapter.GetWeaknessCount() == 2);
    CHECK(chapter.GetEnvironmentType() == EnvironmentType::Winter);

    LevelData& level = *chapter.LevelDataList[0];
    std::vector<WaveInfo>& waves = level.GetWaveInfoList();
    REQUIRE(waves.size() == 2);
    // The two entries bring 10 Walkers and 2 Runners.
    CHECK(waves[0].GetTotalEnemyCount() == 12);
    // The wave's 200 points are shared by the Exp of the enemy rows: 10 enemies of weight 1 and 2
    // of weight 5 make 20, so one unit is worth 10. A Walker gives 10 and a Runner 50, which adds
    // up to 200 again. An id that isn't in the wave gives 0.
    CHECK(waves[0].GetExp(101) == 10);
    CHECK(waves[0].GetExp(102) == 50);
    CHECK(waves[0].GetExp(999) == 0);

    CHECK(waves[1].IsExtra);
    // The entry with id -1 has no row to take a weight from, so even the Boss with its valid row
    // gives 0. Asking twice makes sure that the answer stays the same.
    for (int asked = 0; asked < 2; ++asked) CHECK(waves[1].GetExp(103) == 0);  // one of its enemies has no number
    CHECK(waves[1].PredefinedSkillList.size() == 1);
    CHECK(level.GetFinalBossPrefab() == Content::Get<TemplateFile>("enemies/Boss"));

    // ChapterConfig has no row 1, so this chapter keeps the 7 from the container's own text, and
    // its stages have no waves.
    const ChapterData& withoutRow = *LevelDataContainer::Instance().ChapterDataList[1];
    CHECK(withoutRow.GetWeaknessCount() == 7);
    CHECK(withoutRow.GetEnvironmentType() == EnvironmentType::Summer);
    CHECK(withoutRow.LevelDataList[2]->GetWaveInfoList().empty());
    // Stages are numbered from 0 through all chapters: 2 in the first chapter and the third one
    // here make 4.
    CHECK(withoutRow.LevelDataList[2]->GlobalID == 4);
}

TEST_CASE("later waves and chapters pay more, within limits") {
    LoadOnly({container});
    LevelDataContainer& campaign = LevelDataContainer::Instance();
    // Wave 5 lies past the three entries of the list and gets the last one, 30. From chapter 1 to
    // 2 the income of wave 1 grows by 5, from 25 to 30. In chapter 9 a limit of 40 cuts 55 down to
    // 40, and an increase of -50 doesn't bring the income below 20. An increase of 0.9 is too
    // little to lift the 20 of chapter 2 to a next whole number.
    struct {
        int chapter, wave;
        float increase, most;
        int income;
    } cases[] = {
        {0, 0, 5, 200, 20}, {0, 5, 5, 200, 30}, {1, 1, 5, 200, 25},   {2, 1, 5, 200, 30},
        {9, 1, 5, 200, 55}, {9, 1, 5, 40, 40},  {9, 1, -50, 200, 20}, {2, 0, 0.9f, 200, 20},
    };
    for (const auto& [chapter, wave, increase, most, income] : cases) {
        campaign.PerLevelEarningIncrase = increase;
        campaign.MaxEarning = most;
        WaveInfo info;
        info.ChapterIndex = chapter;
        info.WaveIndex = wave;
        info.RecalculateEarning(campaign);
        CHECK(info.TotalIncome == income);
    }
}

TEST_CASE("stages are counted through the campaign") {
    LoadOnly({container});
    const auto index = [](int chapter, int stage) {
        return LevelDataContainer::Instance().GetIncrementalStageIndex(chapter, stage);
    };
    CHECK(index(0, 0) == 0);
    // The first chapter's 2 stages plus index 1.
    CHECK(index(1, 1) == 3);
    // A stage past the end counts as the chapter's last one, and a chapter past the end leads to
    // the last stage of the campaign, 2 + 2 = 4.
    CHECK(index(0, 99) == 1);
    CHECK(index(7, 99) == 4);
    // A chapter below 0 gives 0 whatever the stage is, while a stage below 0 counts as the first
    // of its chapter, here 2.
    CHECK(index(-1, 3) == 0);
    CHECK(index(1, -3) == 2);
}

TEST_CASE("a test text replaces a table's rows, but only its own constants") {
    // Has to be there before the load, which is when the missing replacement is logged.
    const Log::Capture log;
    LoadOnly({{"config/Level Data Container.json", R"({"LevelDataContainer": {"TestConfigData":
                  {"LoopDiffConfig": "config/test/Loop", "CommonConst": "config/test/Common", "APSConst": "config/test/Missing",
                   "GridConst": "config/test/Grid"}}})"},
              {"config/test/Grid.csv", "PipeBallConfig,1:2:Red,"},
              {"config/tables/LoopDiffConfig.csv", "1,0,,,,\n2,9,,,,"},
              {"config/test/Loop.csv", "1,5,,,,"},
              {"config/consts/CommonConst.csv", "UnitMaxLevel,20,\nUnitMaxLevelValue,20,"},
              {"config/test/Common.csv", "UnitMaxLevel,30,"},
              {"config/consts/APSConst.csv", "APSOpen,True,"}});
    // Row 2 of the table's own text is gone, because a replaced table isn't merged. Constants are
    // laid over each other instead: UnitMaxLevel is 30 from the test text, and UnitMaxLevelValue
    // is still 20 from its own.
    CHECK(ConfigManager::GetConfig<LoopDiffConfigTable>()->GetRowCount() == 1);
    CHECK(ConfigManager::GetConfig<LoopDiffConfigTable>()->GetRowData(1)->PrefabName == 5);
    CHECK(ConfigManager::GetConfig<CommonConst>()->UnitMaxLevel == 30);
    CHECK(ConfigManager::GetConfig<CommonConst>()->UnitMaxLevelValue == 20);
    CHECK(ConfigManager::GetConfig<APSConst>()->APSOpen);
    CHECK(log.Has("'config/test/Missing' can't replace config/consts/APSConst.csv: there is no such text"));
    // Constants without a text of either kind aren't there at all, so the result is null and not
    // an object with defaults.
    CHECK(!ConfigManager::GetConfig<GameConst>());
    CHECK(ConfigManager::GetConfig<GridConst>()->PipeBallConfig.size() == 1);  // it has no text of its own

    LevelDataContainer::Instance().AddTestConfigData(
        {{"LoopDiffConfig", "config/v1120/WaveConfig112010"}, {"CommonConst", ""}});
    // A path that the container already gives for LoopDiffConfig isn't overwritten by the added
    // one.
    CHECK(LevelDataContainer::Instance().TestConfigData["LoopDiffConfig"] == "config/test/Loop");
    Reload();
    CHECK(ConfigManager::GetConfig<CommonConst>()->UnitMaxLevel == 20);
}

class Walker : public Component {
public:
    // Names the field to the content loader, which fills it from the key "UniqueKey" in
    // Walker.json.
    static void Describe(Description& walker) { walker.Fields<&Walker::UniqueKey>(); }
    // The word class is needed, since the member has the same name as its type and would hide it.
    Ref<class UniqueKey> UniqueKey;
};

TEST_CASE("the campaign is exported for balancing") {
    Content::Register<Walker, UniqueKey>();
    LoadOnly({{"config/Level Data Container.json", R"({"LevelDataContainer": {"ChapterDataList": [{"LevelDataList": [
                  {"agvEnemyPower": 12.5, "WinRewardList": [{"ResourceType": "Coin_Gold", "Amount": 380}, {"ResourceType": "Coin_Silver", "Amount": 7}]},
                  {"agvEnemyPower": 13.5, "WinRewardList": [{"ResourceType": "Coin_Gold", "Amount": 190}]}, {}]},
                  {"LevelDataList": [{"WinRewardList": [{"ResourceType": "Coin_Gold", "Amount": 38}],
                      "WaveInfoList": [{"EnemyWaveInfoList": [
                          {"StartAfterPreviousWavePercentage": 50, "EnemySpawnType": "Group", "SpawnCount": 4, "EnemyPrefab": "Walker"}]}]}]}]}})"},
              {"Walker.json", R"({"Walker": {"UniqueKey": "WalkerKey"}})"},
              {"WalkerKey.json", R"({"UniqueKey": {"uniqueId": 31}})"}});
    // Power starts at 117 in each chapter and grows with the gold of the stages before: 380 gold
    // add 100 and 190 add 50, so 10 for every 38. The averages 12.5 and 13.5 become 12 and 14, as
    // halves go to the even number.
    CHECK(
        RewardJsonData::ToJson() ==
        R"({"Level":[{"Stage":[)"
        R"({"AttemptCount":1,"RequiredPower":117,"AverageEnemyPower":12,"Coin_Gold":380,"Coin_Silver":7},)"
        R"({"AttemptCount":1,"RequiredPower":217,"AverageEnemyPower":14,"Coin_Gold":190,"Coin_Silver":0},)"
        R"({"AttemptCount":1,"RequiredPower":267,"AverageEnemyPower":0,"Coin_Gold":0,"Coin_Silver":0}]},)"
        R"({"Stage":[{"AttemptCount":1,"RequiredPower":117,"AverageEnemyPower":0,"Coin_Gold":38,"Coin_Silver":0}]}]})");
    // PrefabID 31 is reached through the prefab: Walker.json names WalkerKey, and that holds the
    // uniqueId. Category and SpawnDelay aren't in the text and come out with their defaults.
    CHECK(
        LevelDataJson::ToJson() ==
        R"({"Level":[{"Stage":[{"Wave":[]},{"Wave":[]},{"Wave":[]}]},{"Stage":[{"Wave":[{"Enemy":[)"
        R"({"WavePercentage":50,"SpawnType":"Group","Category":"Enemy","PrefabID":31,"SpawnCount":4,"SpawnDelay":0}]}]}]}]})");
    CHECK(CampaignOutline() == "Level 0\tStage 0\n\tStage 1\n\tStage 2\nLevel 1\tStage 0\n");
}

TEST_CASE("a board that no ball can enter is found") {
    // Shut knows the piece E but doesn't place it in its picture. The check has to look at the
    // cells, not at the list of pieces.
    LoadOnly({{"config/Level Data Container.json", R"({"LevelDataContainer": {"AllGridDataList": ["Open", "Shut"]}})"},
              {"Open.json", R"({"GridData": {"Picture": ["..E"], "Pieces": {"E": "Entry"}}})"},
              {"Shut.json", R"({"GridData": {"Picture": ["..."], "Pieces": {"E": "Entry"}}})"},
              {"Entry.json", R"({"CellDesignData": {"IsEntryPipe": true}})"}});
    // Made after the load, so that it holds what SafetyCheck reports and nothing from the missing
    // tables.
    const Mistakes mistakes;
    SafetyCheck();
    CHECK(mistakes.all == std::vector<std::string>{"Shut:0: Entry pipe not found!"});
}

TEST_CASE("one malformed text fails the load, after all others are there") {
    // Done by hand instead of with LoadOnly, because LoadAll must throw inside the check and its
    // mistakes must outlive the call.
    RegisterConfig();
    Content::Open({});
    Content::Put("config/tables/ChapterConfig.csv", "one,,,,,,,");
    Content::Put("config/tables/OfflineRewardConfig.csv", "0,1,1:1,1|2");
    const Mistakes mistakes;
    CHECK_THROWS_WITH(ConfigManager::LoadAll(), "there are mistakes in config/tables/ChapterConfig.csv");
    // Only the first mistake is compared, as the tables that have no text here may add others.
    CHECK(mistakes.all.front() == "config/tables/ChapterConfig.csv:1: Id: 'one' is no whole number");
    CHECK(!ConfigManager::GetConfig<ChapterConfigTable>());
    CHECK(ConfigManager::FindRow<OfflineRewardConfigTable>(0));
}

TEST_CASE("features open from a place in the campaign on") {
    // The player stands at chapter 2, stage 1. An earlier chapter is met whatever its stage, so
    // (1, 9) passes, while (3, 0) fails although its stage is the smaller one.
    const auto before = std::exchange(MasterConfig::CurrentPosition, [] { return CampaignPosition{2, 1}; });
    CHECK(!MasterConfig::IsChapterAndStageConditionMet(2, 2));
    CHECK(MasterConfig::IsChapterAndStageConditionMet(2, 1));
    CHECK(MasterConfig::IsChapterAndStageConditionMet(1, 9));
    CHECK(!MasterConfig::IsChapterAndStageConditionMet(3, 0));
    // CHECK goes on after a failure, so the hook is put back even then.
    MasterConfig::CurrentPosition = before;
}

TEST_CASE("rewards and rarities show their pictures") {
    RegisterEngine();
    LoadOnly(
        {{"config/tables/ItemConfig.csv", "2,,,Plate,0\n5,,,Plate,0\n6,,,Missing,0"},
         {"config/tables/BoxConfig.csv", "4,,,,,,Plate,,"},
         {"Plate.json", R"({"Plate": {}})"},
         {"config/RarityData.json",
          R"({"RarityData": {"rarityInfos": [{"rarityType": "Rare", "name": "Rare", "color": "#FF0000", "spriteNew": "Plate"}]}})"}});
    Sprite* plate = Content::Get<Sprite>("Plate");
    const auto unitIcon = std::exchange(RewardItemBase::UnitIcon,
                                        [](int id) { return id == 12 ? Content::Get<Sprite>("Plate") : nullptr; });
    // Three sources of a picture: item 5 has it in ItemConfig, 10:4 in row 4 of BoxConfig, and
    // 8:12 asks the UnitIcon hook.
    CHECK(RewardItemBase::Parse("5:1").GetSprite() == plate);
    CHECK(RewardItemBase::Parse("10:4:1").GetSprite() == plate);
    CHECK(RewardItemBase::Parse("8:12:1").GetSprite() == plate);
    // Item 2 gets no picture although its row names one, item 6 names a file that isn't there, and
    // the hook knows no unit 13.
    for (const char* without : {"2:1", "6:1", "8:13:1", "9:1:1"}) CHECK(!RewardItemBase::Parse(without).GetSprite());
    RewardItemBase::UnitIcon = unitIcon;

    CHECK(RarityData::GetSprite(RarityType::Rare, true) == plate);
    // The text gives only spriteNew, and the other picture isn't filled in from it.
    CHECK(!RarityData::GetSprite(RarityType::Rare, false));
    CHECK(RarityData::GetNameWithColor(RarityType::Rare) == "<color=#FF0000> Rare</color>");
    CHECK(RarityData::GetColor(RarityType::Epic) == Colour{0, 0, 0, 1});
}

TEST_CASE("cards are shared among rarities") {
    const RarityChanceData pool;
    const auto counts = [](const std::vector<RarityChanceInfo>& infos) {
        std::string text;
        for (const RarityChanceInfo& info : infos) text += Text(text.empty() ? "" : " ", info.value);
        return text;
    };
    CHECK(counts(pool.GetChanceInfos()) == "50 25 15 8 2");
    // The shares are 5, 2.5, 1.5, 0.8 and 0.2, with halves going to the even number. As no rarity
    // gets less than 1, the sum may exceed what was asked for: here it is 11.
    CHECK(counts(pool.GetChanceInfos(10)) == "5 2 2 1 1");  // 2.5 rounds to 2, the last one's 0.2 is raised
    CHECK(counts(pool.GetChanceInfos(3)) == "2 1 1 1 1");
    // Values are percentages and aren't scaled up to 100: 10% of 9 is 0.9, so each gets 1, and the
    // 7 left over go to the first.
    CHECK(counts(RarityChanceData::Parse("0:10|1:10").GetChanceInfos(9)) == "8 1");  // the first one takes the rest
    // With chosen rarities the shares refer to their own sum: 50 of 75 is 6.67 of 10 cards and 25
    // of 75 is 3.33. Mythic isn't in the pool and gets no entry.
    CHECK(counts(pool.GetChanceInfos({RarityType::Common, RarityType::Mythic, RarityType::Rare}, 10)) == "7 3");
    CHECK_THROWS(RarityChanceData::Parse("3:100|"));
}

TEST_CASE("a wave can end only if each entry finds the kills that it waits for") {
    // Builds three entries of 4 enemies each, the first of which waits for nothing. The percentage
    // counts kills against the 4 of the entry before.
    const auto canEnd = [](float second, float third) {
        WaveInfo wave;
        for (const float after : {0.f, second, third})
            wave.EnemyWaveInfoList.push_back({.StartAfterPreviousWavePercentage = after, .SpawnCount = 4});
        return wave.CanEnd();
    };
    CHECK(canEnd(100, 100));
    // 101% of 4 is more than the 4 enemies that are there to be killed.
    CHECK(!canEnd(101, 0));
    // The second entry comes after 2 kills, so 2 + 4 = 6 enemies are left for the third, which is
    // exactly 150% of 4.
    CHECK(canEnd(50, 150));  // two of the first entry still live
    CHECK(!canEnd(50, 151));
    // One kill brings the second entry, leaving 3 + 4 = 7, but 200% of 4 asks for 8.
    CHECK(!canEnd(0, 200));  // even an entry that waits for nothing comes with a kill
}
