#include "TestGame.h"
#include "assets/Template.h"
#include "lobby/MissionTaskSystem.h"
#include "lobby/screens/missions/MissionTaskManager.h"
#include "lobby/screens/missions/MissionTaskPanelUI.h"
#include "scene/Scenes.h"
#include "ui/Touch.h"

namespace {
using enum MissionTaskType;

MissionTaskManager& OpenMissions(TestGame& game) {
    SceneObject& missions = Content::Get<TemplateFile>("lobby/missions/Missions")->Make(Scenes::Active()->Object());
    game.Run(0.1f);
    return *missions.Get<MissionTaskManager>();
}
MissionTaskData& Daily() { return *Content::Get<MissionTaskData>("lobby/missions/Daily"); }
MissionTaskData& Weekly() { return *Content::Get<MissionTaskData>("lobby/missions/Weekly"); }
}

TEST_CASE("daily missions come one after another, weekly ones side by side, and a battle counts once") {
    TestGame game({.chapter = 2});
    MissionTaskManager& missions = OpenMissions(game);
    missions.TaskComplete(Defeat_Enemies, 7, true);
    CHECK(Daily().GetMissionTaskInfo(Defeat_Enemies)->progress == 0);

    game.Tap("MissionButton");
    game.Tap("Claim");  // the visit
    game.Run(0.1f);
    REQUIRE(Daily().CurrentTaskInfo()->type == Defeat_Enemies);
    missions.GamePlayTaskComplete(Defeat_Enemies, 30);
    CHECK(Daily().CurrentTaskInfo()->progress == 30);
    missions.GameEndUpdate();

    game.Open("Lobby");
    OpenMissions(game);
    CHECK(Daily().CurrentTaskInfo()->progress == 30);
    CHECK(Weekly().GetMissionTaskInfo(Defeat_Enemies)->progress == 37);
    CHECK(Weekly().GetMissionTaskInfo(Game_Open)->progress == 1);

    game.Restart(TestGame::Day);
    OpenMissions(game);
    CHECK(Daily().MissionTaskIndex() == 0);
    CHECK(Daily().TotalTaskCount() == 2);
    CHECK(Weekly().GetMissionTaskInfo(Game_Open)->progress == 2);
}

TEST_CASE("missions grow with each cycle, leave some kinds out, and count down to a midnight") {
    TestGame game({.chapter = 2});
    MissionTaskData& data = Daily();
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

TEST_CASE("the current mission can be collected from its line once it is complete") {
    TestGame game({.chapter = 2});
    struct Collector : Tracked {
        void Collect() { ++collected; }
        int collected = 0;
    } collector;
    SceneObject& line = Content::Get<TemplateFile>("lobby/missions/Current")->Make(OpenMissions(game).Object());
    auto& widget = *line.Get<MissionTaskInfoUI>();
    widget.OnCollectEvent.Add<&Collector::Collect>(&collector);
    MissionTaskInfo task{.type = Defeat_Boss, .target = 2};
    widget.SetupInfo(task, 0, 5, "Bosses");
    game.Tap("Bosses 0/2");
    game.Run(0.1f);

    task.AddProgress(3);
    widget.ResetUI(0.1f, {&collector, [&] { widget.SetupInfo(task, 0, 5, "Bosses"); }});
    game.Run(1);
    game.Tap("Bosses 2/2");
    game.Run(0.1f);
    CHECK(collector.collected == 1);
}
