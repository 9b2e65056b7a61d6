#include "app/Game.h"
#include "assets/Content.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/Register.h"
#include "core/TimeFetcher.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudDataManager.h"
#include "save/documents/CloudResourcesData.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudVIPUserOfferPackData.h"
#include "store/Preferences.h"
#include "store/SaveStore.h"
#include <doctest/doctest.h>

// One start of the game, until it closes.
struct Play {
    Play() { world.Root().AddChild("Account").Add<NakamaManager>().StartServer(CloudDataManager::Instance(), {}); }
    template <class T> T& Get() { return NakamaManager::GetData<T>(); }
    void Frames(int count) {
        for (int i = 0; i < count; ++i) world.Frame(0.01f);
    }
    World world;
};

static std::string FileOf(std::string_view document) {
    for (const std::string& name : DataFolder::List(""))
        if (name.ends_with(Text(document, ".data"))) return name;
    return "";
}

TEST_CASE("progress is there again at the next start") {
    {
        Play play;
        play.Get<CloudChapterData>().UpdateChapterInfo(2, 1, 5);
        play.Get<CloudResourcesData>().ChangeResourceAmount(1, 120);
        play.Get<CloudStatsData>().AddStatInt(StatEnum::BossKillCount, 2.9f, true);
        play.Get<CloudTutorialData>().CompleteTutorial(3);
        play.Get<CloudVIPUserOfferPackData>().SetDoubleSpeedFree(false);
    }
    Play play;
    CHECK(Printed(play.Get<CloudChapterData>()) == "{ch_d_ci: 2, ch_d_si: 1, ch_d_isi: 5, ch_d_iwi: 0}");
    CHECK(play.Get<CloudResourcesData>().GetResourceAmount(1) == 120);
    CHECK(play.Get<CloudStatsData>().GetStatInt(StatEnum::BossKillCount) == 2);
    CHECK(play.Get<CloudTutorialData>().IsTutorialCompleted(3));
    CHECK(!play.Get<CloudVIPUserOfferPackData>().DoubleSpeedFree);
}

TEST_CASE("a change goes to the disk within 60 frames, and is written once") {
    Play play;
    play.Frames(120);
    const std::string file = FileOf("CloudChapterData");
    std::string before, after;
    REQUIRE(DataFolder::Read(file, before));
    play.Get<CloudChapterData>().UpdateWaveInfo(7);
    play.Get<CloudChapterData>().UpdateWaveInfo(8);
    play.Frames(59);
    DataFolder::Read(file, after);
    CHECK(after == before);
    play.Frames(1);
    DataFolder::Read(file, after);
    // {"ch_d_ci":0,"ch_d_si":0,"ch_d_isi":0,"ch_d_iwi":8}.
    CHECK(after == "eyJjaF9kX2NpIjowLCJjaF9kX3NpIjowLCJjaF9kX2lzaSI6MCwiY2hfZF9pd2kiOjh9");
    DataFolder::Delete(file);
    play.Frames(240);
    CHECK(!DataFolder::Exists(file));
}

TEST_CASE("nothing is written before the progress was read") {
    {
        Play().Get<CloudChapterData>().UpdateChapterInfo(4, 0, 13);
    }
    {
        World world;
        CloudDataManager::StartUnsaved();
        NakamaManager::GetData<CloudChapterData>().UpdateWaveInfo(1);
        world.Run(3);
    }
    CHECK(Play().Get<CloudChapterData>().ChapterIndex == 4);
}

TEST_CASE("a broken file is set aside, and what can be read of it goes on, or what the start before has read") {
    const struct {
        std::string content;
        int chapter;
    } cases[] = {
        {"", 1},
        {"?", 1},
        {"eyJjaF9kX2NpIjoy", 1},                      // nothing, no Base64, {"ch_d_ci":2
        {"eyJjaF9kX2NpIjoyLCJjaF9kX3NpIjoieCJ9", 2},  // {"ch_d_ci":2,"ch_d_si":"x"}
    };
    for (const auto& [content, chapter] : cases) {
        CAPTURE(content);
        const Log::Capture log;
        {
            Play().Get<CloudChapterData>().UpdateChapterInfo(1, 0, 0);
        }
        {
            Play().Get<CloudChapterData>().UpdateChapterInfo(5, 0, 0);
        }
        const std::string file = FileOf("CloudChapterData");
        DataFolder::Write(file, content);
        for (int starts = 0; starts < 2; ++starts) CHECK(Play().Get<CloudChapterData>().ChapterIndex == chapter);
        std::string aside;
        DataFolder::Read(file + ".broken", aside);
        CHECK(aside == content);
        CHECK(log.Has("'CloudChapterData.data' can't be read and was set aside as 'CloudChapterData.data.broken'"));
        // Whose name signs the player in.
        for (const std::string& line : log.lines) CHECK(line.find("NakamaLocal_") == std::string::npos);
    }
}

TEST_CASE("a new document takes over what an older version left in the preferences") {
    for (const int chapter : {0, 4}) {
        DataFolder::DeleteAll();
        Preferences::SetInt("t4t_chapter_level", chapter);
        Preferences::SetInt("t4t_current_level", 2);
        Preferences::SetInt("t4t_incremental_level", 20);
        Preferences::SetInt("t4t_incremental_wave", 150);
        Preferences::SetInt("isDoubleSpeedFree", 0);
        Play play;
        CHECK(Printed(play.Get<CloudChapterData>()) == (chapter
                                                            ? "{ch_d_ci: 4, ch_d_si: 2, ch_d_isi: 20, ch_d_iwi: 150}"
                                                            : "{ch_d_ci: 0, ch_d_si: 0, ch_d_isi: 0, ch_d_iwi: 0}"));
        CHECK(Preferences::Has("t4t_incremental_wave") == !chapter);
        CHECK(!play.Get<CloudVIPUserOfferPackData>().DoubleSpeedFree);
    }
}

TEST_CASE("each day counts once, and none while the clock can't be trusted") {
    RegisterGame();
    OpenContent();
    ConfigManager::LoadAll();
    static std::string now;
    const auto standIn = std::exchange(TimeFetcher::StandIn, [] { return now; });
    Preferences::SetInt("Player_Login_Day", 5);
    const struct {
        std::string time;
        int days;
    } visits[] = {
        {"", 0},
        {"2026-03-01T22:00:00Z", 6},
        {"2026-03-01T23:59:59Z", 6},
        {"2026-03-02T00:00:00Z", 7},
        {"2026-02-20T12:00:00Z", 7},
        {"2026-03-04T12:00:00Z", 8},
    };
    for (const auto& [time, days] : visits) {
        CAPTURE(time);
        const Log::Capture log;
        now = Text("{\"dateTime\": \"", time, "\"}");
        Play play;
        play.world.Root().AddChild("Progress").Add<LevelProgressManager>();
        play.world.Root().AddChild("Clock").Add<TimeFetcher>();
        play.Get<CloudStatsData>().CheckLoginDay();
        play.Get<CloudStatsData>().CheckLoginDay();
        CHECK(play.Get<CloudStatsData>().GetStatInt(StatEnum::LoginDays) == days);
    }
    TimeFetcher::StandIn = standIn;
}

TEST_CASE("what a battle counts is added once, when it is over, to the document that is there then") {
    Play play;
    CloudStatsData& stats = play.Get<CloudStatsData>();
    stats.AddStatIntGame(StatEnum::MonsterKillCount, 2);
    NakamaManager::ReplaceData(CloudStatsData());
    stats.AddStatIntGame(StatEnum::MonsterKillCount, 1);
    CHECK(stats.GetStatInt(StatEnum::MonsterKillCount) == 0);
    stats.SyncGameCacheData();
    stats.SyncGameCacheData();
    CHECK(stats.GetStatInt(StatEnum::MonsterKillCount) == 3);
}

TEST_CASE("each item has a balance, at least the one that an older version kept") {
    RegisterConfig();
    Content::Open({});
    Content::Put("config/tables/ItemConfig.csv", "1,Gold,,,71\n3,Gems,,,73\n5,Key,,,75");
    {
        const Log::Capture missingTables;
        ConfigManager::LoadAll();
    }
    DataFolder::Write("saved/ResourceSaveDataKey.json",
                      R"([{"uniqueKey": 71, "amount": 40}, {"uniqueKey": 73, "amount": 40}])");
    Play play;
    CloudResourcesData& resources = play.Get<CloudResourcesData>();
    resources.ChangeResourceAmount(3, 60);
    resources.UpdateLocalData();
    CHECK(Printed(resources) == "{rc_d: {3: 60, 1: 40, 5: 0}}");
    CHECK(!SaveStore::Exists("ResourceSaveDataKey"));
    resources.ChangeResourceAmount(3, std::numeric_limits<int>::max());
    CHECK(resources.GetResourceAmount(3) == std::numeric_limits<int>::max());
}
