#include "TestBattle.h"
#include "battle/CoinManager.h"
#include "battle/run/TotalDamageCalculator.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/ChestTables.h"
#include "core/TimeFetcher.h"
#include "rewards/ResourceManager.h"
#include "rewards/ui/RewardCard.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudTaskData.h"
#include "ui/Touch.h"
#include "ui/Widgets.h"

// A battle of the second chapter whose stage pays 100 gold, 10 gems, 5 cards, and a key for winners.
struct PaidBattle : TestBattle {
    explicit PaidBattle(int chapter = 1, int stage = 0) : TestBattle(chapter, stage) {
        ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;
        const LevelConfig* row =
            LevelProgressManager::GetLevelConfigByLevelData(LevelProgressManager::Instance()->GetCurrentLevelData());
        const_cast<LevelConfig*>(row)->RewardList = {{ResourceType::Coin_Gold, 100},
                                                     {ResourceType::Gem_Purple, 10},
                                                     {ResourceType::Dummy_Card, 5},
                                                     {ResourceType::Key_Small, 1, true}};
        RunUntil(GameState::Shop);
        CoinManager::Instance()->ReduceCoin(1e6f, true);
        for (const ResourceType type : All) before[type] = ResourceManager::Instance()->GetRemainingAmount(type);
    }
    std::string Paid() {
        std::string text;
        for (const ResourceType type : All)
            text += Text(ResourceManager::Instance()->GetRemainingAmount(type) - before[type], " ");
        return text;
    }
    std::string Title() {
        return Scenes::Find("Battle")->Object().FindChild("GameEnd/Screen/Outcome/Place")->Get<Label>()->text;
    }

    static constexpr ResourceType All[] = {ResourceType::Coin_Gold, ResourceType::Gem_Purple, ResourceType::Key_Small};
    std::map<ResourceType, int> before;
};

TEST_CASE("a run pays by the waves that were cleared, at once") {
    struct {
        int cleared;
        bool isWin, leaves;
        std::string paid;
    } cases[] = {
        {0, false, false, "0 0 0 "},
        {2, false, false, "41 0 0 "},
        {2, false, true, "0 0 0 "},
        {5, true, false, "100 10 1 "},
    };
    for (const auto& expected : cases) {
        PaidBattle battle;
        WaveManager& waves = *WaveManager::Instance();
        waves.AllWaveList.resize(5);
        waves.SetWaveIndex(expected.cleared);
        CAPTURE(expected.cleared);
        if (expected.leaves) GameManager::Instance()->OnRetreat();
        else GameManager::Instance()->OnGameEnd(expected.isWin);
        CHECK(battle.Paid() == expected.paid);
    }
}

TEST_CASE("coins that a won run has left are gold at once, and join the gold's card when they have flown") {
    PaidBattle battle;
    CoinManager& coins = *CoinManager::Instance();
    coins.ReduceCoin(coins.CurrentCoinAmount(), true);
    coins.AddCoin(60);
    coins.FlyCoin(&coins.Object(), 290, 1, 0, 1);  // those of the last kills count, but no more than 300 in all
    GameManager::Instance()->OnGameEnd(true);
    CHECK(battle.Paid() == "400 10 1 ");
    SceneObject* goods = Scenes::Find("Battle")->Object().FindChild("GameEnd/Screen/Rewards/Rows/Goods");
    REQUIRE(battle.RunUntil([&] { return !goods->Children().empty(); }));
    const Ref<Label> gold = goods->Children()[0]->Get<RewardCard>()->amountText;
    CHECK(gold->text == "x100");
    battle.world.Run(3, 0.02f);
    CHECK(gold->text == "x400");
}

TEST_CASE("the run's end lists the deck, not what was found on the board") {
    PaidBattle battle;
    const size_t deck = UnitDataManager::Instance()->GetEquipedUnitDataList().size();
    constexpr int foundTower = 20;
    REQUIRE(!UnitDataManager::Instance()->IsUnlocked(foundTower));
    TotalDamageCalculator::AddDamage(foundTower, 10);
    GameManager::Instance()->OnGameEnd(true);
    SceneObject* towers = Scenes::Find("Battle")->Object().FindChild("GameEnd/Screen/Damage/Units");
    REQUIRE(battle.RunUntil([&] { return !towers->Children().empty(); }));
    CHECK(towers->Children().size() == deck);
}

TEST_CASE("the run's end names the stage that was played") {
    struct {
        int chapter, stage;
        bool isWin;
        std::string title;
    } cases[] = {
        {0, 0, true, "You know the ropes now!"},
        {0, 0, false, "Chapter 0  Stage 1"},
        {1, 2, true, "Chapter 1  Stage 3"},
        {1, 2, false, "Chapter 1  Stage 3"},
    };
    for (const auto& expected : cases) {
        PaidBattle battle(expected.chapter, expected.stage);
        GameManager::Instance()->OnGameEnd(expected.isWin);
        CHECK(battle.Title() == expected.title);
    }
}

TEST_CASE("the battle that opens the tasks counts for them") {
    PaidBattle battle(0, 0);
    battle.world.Root().AddChild("clock").Add<TimeFetcher>();
    GameManager::Instance()->OnGameEnd(true);
    const auto& today = NakamaManager::GetData<CloudTaskData>().DailyTask;
    const auto battles = std::ranges::find(today, StatEnum::MainStageChallenge, &TaskSaveData::GetTaskStat);
    REQUIRE(battles != today.end());
    CHECK(battles->Progress == 1);
    CHECK(NakamaManager::GetData<CloudStatsData>().GetStatInt(StatEnum::MainStageChallenge) == 1);
}

TEST_CASE("the damage of all kinds of units adds up to the whole") {
    World world;
    TotalDamageCalculator& record = world.Root().AddChild("Record").Add<TotalDamageCalculator>();
    record.CalculateDamageProportions();
    TotalDamageCalculator::AddDamage(3, 30);
    TotalDamageCalculator::AddDamage(5, 50);
    TotalDamageCalculator::AddDamage(3, 20);
    TotalDamageCalculator::AddDamage(-1, 900);
    record.CalculateDamageProportions();
    CHECK(record.TotalDamageDealt() == 100);
    CHECK(record.GetTowerDamageData(3)->DamageProportion == 0.5f);
    CHECK(record.GetTowerDamageData(4) == nullptr);
}
