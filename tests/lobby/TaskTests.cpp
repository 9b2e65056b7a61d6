#include "TestGame.h"
#include "config/tables/TaskTables.h"
#include "core/SceneLoader.h"
#include "core/TimeFetcher.h"
#include "lobby/DailyLoginGift.h"
#include "lobby/NewbieSevenDayManager.h"
#include "lobby/TaskManager.h"
#include "rewards/ResourceManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "services/sdk/OstrelKit.h"
#include "ui/Widgets.h"

namespace {
int Gold() { return ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold); }
int Gems() { return ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple); }
CloudTaskData& Tasks() { return NakamaManager::GetData<CloudTaskData>(); }
void Count(StatEnum stat, float value) { NakamaManager::GetData<CloudStatsData>().AddStatInt(stat, value, true); }
bool ShowsDot(std::string_view button) {
    return Interface::FindShown(button)->GetInParents<Selectable>()->Object().FindChild("Badge")->IsActive();
}

// Today's tasks, and one for the week that these tests don't touch.
Opening WithDailyTasks(std::string_view tasks) {
    const std::string today = R"("2027-01-06T08:00:00Z")";
    return {.chapter = 2,
            .save = {{"CloudTaskData", Text(R"({"td_d_d": [)", tasks, R"(], "td_w_d": [{"td_d_id": 211}], "td_dt_d": )",
                                            today, R"(, "td_wt_d": )", today, "}")}}};
}

struct Analytics : Tracked {
    Analytics() { StudioHelper::OnLogEvent.Add<&Analytics::Hear>(this); }
    void Hear(const std::string& name, const Node& values) {
        if (name.starts_with("task_")) heard.push_back(name + " " + ToJson(values));
    }
    std::vector<std::string> heard;
};
}

TEST_CASE("through three weeks tasks, gift and seven-day event renew once and pay once") {
    TestGame game({.chapter = 2, .save = {{"CloudDailyLoginRewardData", R"({"daily_r_d": "2027-01-05T10:00:00Z"})"}}});
    struct Visit {
        const char* when;
        double hoursLater;
        bool isRestart, isNewDay, hasGift;
        float daysThisWeek;
        int eventDay;  // 0: it is over
    };
    constexpr Visit visits[]{
        {"the first day, a Wednesday", 0, false, true, false, 1, 1},
        {"later that day", 5, true, false, false, 1, 1},
        {"over midnight with the game open", 10, false, true, true, 2, 2},
        {"Friday, 23.5 hours after the gift", 23.5, true, true, false, 3, 3},
        {"an hour later", 1, false, false, true, 3, 3},
        {"the clock set back to Wednesday", -48, true, false, false, 3, 1},
        {"and forward to Friday again", 48, true, false, false, 3, 3},
        {"Sunday night", 70, true, true, true, 4, 5},
        {"into Monday with the game open", 1, false, true, false, 1, 6},
        {"the clock set back into last week", -24, true, false, false, 1, 5},
        {"Monday again", 24, true, false, false, 1, 6},
        {"the event's last day", 24, false, true, true, 2, 7},
        {"after nine days away", 9 * 24, true, true, true, 1, 0},
        {"a week later, asleep with the game open", 7 * 24, false, true, true, 1, 0},
        {"an evening on which the clock is a year ahead", 364 * 24, true, true, true, 1, 0},
        {"it is put right", -364 * 24, true, false, false, 1, 0},
        {"the next day", 24, true, true, true, 2, 0},
        {"and the next week", 7 * 24, true, true, true, 1, 0},
    };
    int eventPoints = 0;
    for (const Visit& visit : visits) {
        CAPTURE(std::string(visit.when));
        if (visit.isRestart) game.Restart(visit.hoursLater * TestGame::Hour);
        else game.Pass(visit.hoursLater * TestGame::Hour);
        game.Run(0.2f);

        // The visit itself is a daily task, worth 100 gold and a box with 3 gems.
        const int gold = Gold(), gems = Gems();
        TaskManager::Instance().ClaimAll(TaskType::Daily);
        TaskManager::Instance().ClaimAll(TaskType::Daily);
        CHECK(Gold() - gold == (visit.isNewDay ? 100 : 0));
        CHECK(Tasks().WeeklyTask.front().Progress == visit.daysThisWeek);

        DailyLoginGift::Claim(5);
        DailyLoginGift::Claim(5);
        CHECK(Gems() - gems == (visit.hasGift ? 5 : 0) + (visit.isNewDay ? 3 : 0));

        CHECK((NewbieSevenDayManager::IsActive() ? NewbieSevenDayManager::GetCurrentDay() : 0) == visit.eventDay);
        for (int day = 1; day <= 7; ++day)
            for (const auto& task : NewbieSevenDayManager::GetTaskList(day))
                if (!NewbieSevenDayManager::ClaimTask(task).IsEmpty()) eventPoints += task.ExpReward;
    }
    CHECK(eventPoints == 20);  // for one day and for three; the task of seven was missed
    CHECK(NewbieSevenDayManager::GetCurrentExp() == 20);
    CHECK(game.Hides("SevenDays"));
}

TEST_CASE("the day counts when the time server answers in the middle of the start") {
    TestGame game({.chapter = 2});
    const auto usualSteps = SceneLoader::startSteps;
    TimeFetcher::StandIn = [] { return std::string(); };
    const auto answer = [] {
        TimeFetcher::StandIn = OstrelKit::ServerTime;
        TimeFetcher::Refresh();
    };
    auto& steps = SceneLoader::startSteps;
    steps.insert(std::ranges::find(steps, 6, &SceneLoader::StartStep::number), {6, answer, 0.3f, 6});
    game.Restart(TestGame::Day);
    steps = usualSteps;

    CHECK(NakamaManager::GetData<CloudStatsData>().GetTotalLoginDay() == 2);
    CHECK(Tasks().WeeklyTask.front().Progress == 2);
}

TEST_CASE("a task that is done shows a dot, pays at a tap, and leads to a box") {
    TestGame game(WithDailyTasks(R"({"td_d_id": 121}, {"td_d_id": 111})"));
    Analytics analytics;
    CHECK_FALSE(ShowsDot("Tasks"));
    Count(StatEnum::MonsterKillCount, 120);
    CHECK(game.Shows("Task complete"));
    CHECK(game.Hides("Task complete"));
    Count(StatEnum::MonsterKillCount, 1);
    CHECK_FALSE(game.Shows("Task complete", 0.5f));

    game.Tap("Tasks");
    game.Tap("Claim");
    game.Run(0.1f);
    CHECK(Gold() == 150);
    CHECK(analytics.heard.at(0) == R"(task_RewardClaim {"task_id":111,"exp_reward":20,"reward_info":"1:1:150"})");
    CHECK(TaskManager::Instance().HasRewardInTask());

    game.Tap("Claim all");
    game.Run(0.1f);
    CHECK(Gems() == 3);
    CHECK_FALSE(TaskManager::Instance().HasRewardInTask());

    Count(StatEnum::MainStageChallenge, 1);
    game.Pass(TestGame::Day);
    game.Run(0.1f);
    CHECK(analytics.heard.back() == R"(task_AbandonCheck {"task_info":"121:1:2"})");
}

TEST_CASE("two tasks of one id are each claimed once, and only the first gains") {
    TestGame game(
        WithDailyTasks(R"({"td_d_id": 111, "td_d_pr": 120}, {"td_d_id": 111, "td_d_pr": 120}, {"td_d_id": 111})"));
    const TaskSaveData copy = Tasks().DailyTask[0];
    for (int claim = 0; claim < 4; ++claim) TaskManager::Instance().ClaimTask(TaskType::Daily, copy);
    CHECK(Gold() == 300);
    Count(StatEnum::MonsterKillCount, 500);
    CHECK(Tasks().DailyTask[2].Progress == 0);
}

TEST_CASE("what the tables no longer know is left out") {
    Opening opening = WithDailyTasks(R"({"td_d_id": 9999, "td_d_pr": 5}, {"td_d_id": 121, "td_d_pr": -4})");
    opening.save["CloudNewbieSevenDayData"] = R"({"nsd_st": "2027-01-06T08:00:00Z", "nsd_b_l": [77],
        "nsd_t_l": [{"nsd_t_id": -1, "nsd_t_u": 1}, {"nsd_t_id": 1012, "nsd_t_u": 1}]})";
    TestGame game(opening);
    CHECK(Tasks().DailyTask.size() == 2);
    game.Tap("Tasks");
    CHECK(game.Shows("0/2"));
    game.Tap("Close");
    game.Tap("SevenDays");
    CHECK(game.Shows("0/100"));
}

TEST_CASE("the draw follows the weights, which may depend on the player") {
    TestGame game({.chapter = 2});
    for (int draw = 0; draw < 30; ++draw) CHECK(TaskPool::GetTaskPoolId({261, 262}) == 262);  // 261 from chapter 3
    CHECK(TaskPool::GetTaskPoolId({254, 261}) == 261);                                        // neither weighs
    CHECK(TaskPool::CheckAddWeight(301, 2));
    CHECK_FALSE(TaskPool::CheckAddWeight(301, 3));
    CHECK(TaskPool::CheckAddWeight(302, 1));
    CHECK_FALSE(TaskPool::CheckAddWeight(307, 1));
    CHECK_FALSE(TaskPool::CheckAddWeight(308, 0));
}

TEST_CASE("the event's tasks gather before their day, open at midnight, and go with the event") {
    TestGame game({.chapter = 2});
    game.Tap("SevenDays");
    game.Tap("Claim");  // the first visit
    Count(StatEnum::BossKillCount, 1);
    CHECK_FALSE(NewbieSevenDayManager::Instance().CheckHasReward());

    game.Pass(TestGame::Day);
    game.Run(0.1f);
    CHECK(ShowsDot("Day2"));
    game.Tap("Day 2");
    game.Tap("Claim");
    game.Run(0.1f);
    CHECK(Gems() == 10);
    CHECK_FALSE(ShowsDot("Day2"));

    Count(StatEnum::MonsterKillCount, 100);
    Count(StatEnum::MainStageChallenge, 2);
    for (const auto& task : NewbieSevenDayManager::GetTaskList(1)) NewbieSevenDayManager::ClaimTask(task);
    const auto& box = *NewbieSevenDayManager::Instance().GetBoxRewardConfigs().front();
    const int gold = Gold();
    NewbieSevenDayManager::ClaimBox(box);
    NewbieSevenDayManager::ClaimBox(box);
    CHECK(Gold() == gold + 500);

    game.Pass(6 * TestGame::Day);
    CHECK(game.Hides("Day 2"));
    game.Restart();
    CHECK_FALSE(NewbieSevenDayManager::IsActive());
}

TEST_CASE("the event shows as soon as its time runs") {
    TestGame game({.chapter = 1, .preferences = {{"ui lock idNewbieSevenDay", 0}}});
    REQUIRE(NewbieSevenDayManager::IsActive());
    game.Tap("Tap to continue");
    game.Tap("SevenDays");
    CHECK(game.Shows("Day 1"));
}

TEST_CASE("the daily gift is credited exactly once") {
    TestGame game({.chapter = 2, .save = {{"CloudDailyLoginRewardData", R"({"daily_r_d": "2027-01-01T00:00:00Z"})"}}});
    CHECK_FALSE(game.Shows("Welcome back! There will be another one tomorrow.", 0.5f));
    game.Restart(TestGame::Day);
    int expected = 5;
    SUBCASE("when the game is closed under its flight") { game.Tap("Claim"); }
    SUBCASE("twice as much for an ad") {
        game.Tap("Double");
        game.Run(3);
        expected = 10;
    }
    SUBCASE("after an ad that failed") {
        OstrelKit::Ads().isCompleted = false;
        game.Tap("Double");
        game.Run(3);
        CHECK(Gems() == 0);
        game.Tap("Claim");
    }
    SUBCASE("when it is taken while the ad runs") {
        game.Tap("Double");
        game.Run(0.2f);
        DailyLoginGift::Claim(5);
        CHECK(game.Hides("Double"));
    }
    game.Run(0.1f);
    game.Restart();
    CHECK(Gems() == expected);
    CHECK_FALSE(DailyLoginGift::IsReady());
}
