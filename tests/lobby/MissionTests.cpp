#include "TestGame.h"
#include "app/Game.h"
#include "battle/GameManager.h"
#include "lobby/MissionTaskSystem.h"
#include "lobby/screens/missions/MissionTaskPanelUI.h"
#include "rewards/ResourceManager.h"
#include "save/documents/CloudStatsData.h"
#include "scene/Scenes.h"
#include "services/AdsSelfManager.h"
#include "shop/DailyOfferManager.h"
#include "shop/ShopManager.h"

namespace {
using enum MissionTaskType;

MissionTaskSystem& Missions() { return *Scenes::Active()->Object().GetInChildren<MissionTaskSystem>(); }
MissionTaskData& Daily() { return *Content::Get<MissionTaskData>("lobby/missions/Daily"); }
MissionTaskData& Weekly() { return *Content::Get<MissionTaskData>("lobby/missions/Weekly"); }
int Gems() { return ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple); }
}

TEST_CASE("missions hear once of each battle, kill, revive, purchase, ad and visit") {
    TestGame game({.chapter = 2});
    MissionTaskData& week = Weekly();
    week.activeTaskInfos.clear();
    for (const auto type :
         {Watch_Ads, Defeat_Enemies, Defeat_Boss, Start_Battle, Game_Open, Shop_Purchase, Revive_Times})
        week.activeTaskInfos.push_back({.mode = MissionTaskMode::Weekly, .type = type, .target = 100});
    week.SaveData();

    game.Open("Battle");
    REQUIRE(game.RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
    CloudStatsData::AddStatIntGame(StatEnum::MonsterKillCount, 30);
    CloudStatsData::AddStatIntGame(StatEnum::BossKillCount, 2);
    GameManager::Instance()->OnRevive(true, 100);
    GameManager::Instance()->OnGameEnd(false);
    game.Open("Lobby");
    ShopManager::Instance().OnShopButtonClick(DailyOfferManager::Instance().OrderOf(0));
    AdsSelfManager::Instance().ShowAds(AdType::REWARDED, {}, "");
    game.Run(2);
    game.Restart();

    std::string counts;
    for (const MissionTaskInfo& task : Weekly().activeTaskInfos)
        counts += Text(ToNode(task.type).text, ' ', task.progress, ' ');
    CHECK(counts ==
          "Watch_Ads 1 Defeat_Enemies 30 Defeat_Boss 2 Start_Battle 1 Game_Open 1 Shop_Purchase 1 Revive_Times 1 ");
}

TEST_CASE("daily missions come one after another, and each is collected on its own line") {
    TestGame game({.chapter = 2});
    Missions().TaskComplete(Defeat_Enemies, 7);
    CHECK(Daily().GetMissionTaskInfo(Defeat_Enemies)->progress == 0);
    CHECK(Weekly().GetMissionTaskInfo(Defeat_Enemies)->progress == 7);
    Missions().TaskComplete(Start_Battle, 2);
    Missions().SaveData();

    game.Open("Lobby");
    game.Tap("Go into battle 2/2");
    CHECK(game.Shows("Defeat enemies 0/300"));
    CHECK(Gems() == 1);
    game.Restart(TestGame::Day);
    CHECK(Daily().MissionTaskIndex() == 0);
    CHECK(Daily().TotalTaskCount() == 2);
}

TEST_CASE("of missions that come one after another the current one counts, whatever kind the earlier ones were") {
    const TestGame game({.chapter = 2});
    MissionTaskData data;
    data.activeTaskInfos = {{.type = Defeat_Boss, .target = 1}, {.type = Defeat_Boss, .target = 3}};
    data.TaskComplete(Defeat_Boss, 1);
    CHECK(data.RewardCollect(data.activeTaskInfos[0]));
    data.TaskComplete(Defeat_Boss, 2);
    CHECK(data.activeTaskInfos[1].progress == 2);
}

TEST_CASE("an ad does the rest of a mission and doubles what it pays") {
    TestGame game({.chapter = 2});
    Missions().TaskComplete(Start_Battle, 28);
    game.Tap("Missions");
    game.Tap("Weekly");
    game.Tap("x2");
    game.Run(3);
    CHECK(Gems() == 8);
    CHECK(Weekly().GetMissionTaskInfo(Start_Battle)->IsRewardCollect);
}

TEST_CASE("a mission pays what it shows, once, whenever the game is killed") {
    RegisterGame();
    Session session({.chapter = 2});
    const auto play = [&session](int frames) {
        while (frames-- > 0 || Session::IsLoading()) session.GetWorld().Frame(TestGame::FrameSeconds);
    };
    play(1);
    for (const int framesToLive : {0, 1, 60, 200}) {
        for (MissionTaskInfo& task : Weekly().activeTaskInfos) {
            if (task.IsRewardCollect) continue;
            task.ForceComplete();
            CHECK(Missions().RewardCollect(task) == task.rewardAmount);
            CHECK(Missions().RewardCollect(task) == 0);
            break;
        }
        play(framesToLive);
        session.Kill();
        play(1);
        int paid = 0;
        for (const MissionTaskInfo& task : Weekly().activeTaskInfos)
            paid += task.IsRewardCollect ? task.rewardAmount : 0;
        CHECK(Gems() == paid);
    }
    CHECK(Gems() > 0);
}

TEST_CASE("missions grow with each cycle, leave some kinds out, and count down to a midnight") {
    TestGame game({.chapter = 2});
    MissionTaskData data;
    data.infos = {{.type = Watch_Ads, .target = 1}, {.type = Defeat_Boss, .target = 10, .targetIncremental = 5}};
    data.lastTaskTypes = {Watch_Ads};
    const auto tasks = data.GetTaskInfos(5, 3);
    REQUIRE(tasks.size() == 1);
    CHECK(tasks[0].target == 25);

    data.taskResetMinutes = 3 * 1440;
    data.LoadData();
    CHECK(data.GetTaskResetDateTime().ends_with("00:00:00"));
    for (const auto& [seconds, text] : {std::pair(27 * 3600 + 30.5, "01d 03h "), {307.5, "05m 07s"}, {-3, "00s"}}) {
        game.Pass(data.GetTimeSpanDistance() - seconds);
        CHECK(data.GetTimeString() == text);
    }
    CHECK(data.IsMissionTaskReset());
}

TEST_CASE("the furthest mission comes first, collected ones last") {
    const auto sorted = MissionTaskPanelUI::GetSorting({{.target = 10, .progress = 5},
                                                        {.target = 10, .progress = 10, .IsRewardCollect = true},
                                                        {.target = 10, .progress = 8}});
    CHECK(sorted[0].progress == 8);
    CHECK(sorted[1].progress == 5);
}
