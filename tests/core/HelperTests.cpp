#include "app/Game.h"
#include "config/ConfigManager.h"
#include "config/PathUtil.h"
#include "config/tables/CampaignTables.h"
#include "core/SceneLoader.h"
#include "core/SystemTimer.h"
#include "store/Preferences.h"
#include "toolkit/Signal.h"
#include "toolkit/TweenTimer.h"
#include <doctest/doctest.h>

namespace {
struct Notes : Tracked {
    void Note(int number) { heard += Text(number); }
    std::string heard;
};
struct EnemyKinds : IConfigRef {
    void Init() override { count = ConfigManager::GetConfig<EnemyConfigTable>()->GetRowCount(); }
    size_t count = 0;
};
}

TEST_CASE("a system timer keeps its end over a restart, and ends once") {
    World world;
    Time::SetUtc(1e9);
    Notes notes;
    const auto start = [&]() -> SystemTimer& {
        auto& timer = world.Root().AddChild("timer").Add<SystemTimer>();
        timer.SetSaveKey("egg");
        timer.SetTimeOnly(300);
        timer.OnTimeFinished.Add<&Notes::Note>(&notes, 1);
        timer.StartTimer();
        return timer;
    };
    start().DecreaseTime(100, {});
    Time::SetUtc(1e9 + 150);
    CHECK(start().GetRemainingTime() == 50);
    Time::SetUtc(1e9 + 200);
    CHECK(!start().IsTimerRunning());
    CHECK(notes.heard == "1");
    CHECK(start().GetRemainingTime() == 300);

    Preferences::SetText("egg", "soon");
    const Log::Capture log;
    start();
    CHECK(log.Has("the timer 'egg' can't read its end 'soon'"));
    CHECK(notes.heard == "11");
}

TEST_CASE("a tween's timer stands still while it is paused") {
    World world;
    Notes notes;
    Vantrel::Timer timer;
    timer.TotalTime = 2;
    timer.OnTimerPause.Add<&Notes::Note>(&notes, 1);
    timer.OnTimerEnd.Add<&Notes::Note>(&notes, 2);
    timer.StartTimer(world.Root());
    world.Run(1);
    timer.Pause();
    world.Run(5);
    CHECK(timer.PassedTime() == doctest::Approx(1).epsilon(0.03));
    timer.Resume();
    world.Run(1.1f);
    CHECK(notes.heard == "12");
}

TEST_CASE("signals that a file wires are heard first, also when they name each other") {
    RegisterGame();
    Content::Open({});
    Content::Put("a.json", R"({"Signal": {"emits": ["b"]}})");
    Content::Put("b.json", R"({"Signal": {"emits": ["a"]}})");
    Notes notes;
    Content::Get<Signal>("a")->AddListener<&Notes::Note>(&notes, 1);
    Content::Get<Signal>("b")->AddListener<&Notes::Note>(&notes, 2);
    Emit(Content::Get<Signal>("a"));
    CHECK(notes.heard == "21");
}

TEST_CASE("an open scene is found however it is spelt") {
    RegisterGame();
    Content::Open({});
    Content::Put("scenes/Yard.json", R"({"children": []})");
    World world;
    Scenes::Load("Yard");
    world.Run(0.1f);
    for (const char* reference : {" Yard ", "yard", "SCENES/YARD", "elsewhere/Yard.json"})
        CHECK(SceneLoader::ResolveLoadedScene(reference));
    for (const char* reference : {" ", "scenes/", "Yards"}) CHECK(!SceneLoader::ResolveLoadedScene(reference));
}

TEST_CASE("what is worked out from the tables follows a load of all, and one table can come from elsewhere") {
    RegisterGame();
    OpenContent();
    ConfigManager::RegisterRef<EnemyKinds>();
    ConfigManager::LoadAll();
    CHECK(ConfigManager::GetRef<EnemyKinds>()->count > 10);

    std::string table;
    Content::ReadFile("config/tables/EnemyConfig.csv", table);
    Content::Put("config/v2/EnemyConfig.csv", table.substr(0, table.rfind('\n', table.size() - 2) + 1));
    CHECK(ConfigManager::LoadConfig<EnemyConfigTable>("config/v2")->GetRowCount() + 1 ==
          ConfigManager::GetRef<EnemyKinds>()->count);
    CHECK(PathUtil::GetRoot("config") == "config");
}
