#include "TestGame.h"
#include "TestServer.h"
#include "battle/campaign/LevelProgressManager.h"
#include "input/Pointer.h"
#include "net/Http.h"
#include "offline/OfflineSystemData.h"
#include "offline/OfflineSystemManager.h"
#include "platform/Device.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/ResourceManager.h"
#include "roster/UnitDataManager.h"
#include "save/backend/NakamaManager.h"
#include "save/backend/sync/NakamaStorage.h"
#include "save/documents/CloudData.h"
#include "shop/FundManager.h"
#include "shop/PackageSystemManager.h"
#include "shop/PackageTriggerSystem.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"
#include "ui/Touch.h"

static void SignIn(TestGame& game, std::string_view menu = "Settings") {
    constexpr const char* password = "correct horse";
    game.Tap(menu);
    game.Tap("Sign in with Email");
    for (const auto& [field, text] : {std::pair{"Address", "ada@example.org"}, {"Secret", password}}) {
        game.Tap(field);
        Keyboard::Type(text);
        game.Run(0.1f);
    }
    CHECK(!Interface::FindShown(password));
    game.Tap("Submit");
}

static void Restart(TestGame& game) {
    game.Tap("Restart");
    REQUIRE(game.RunUntil(Session::IsLoading));
    game.WaitForScene();
}

static int Gems() { return ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple); }

TEST_CASE("a player whose data folder is gone signs in and has his game back, and signs out again") {
    TestServer server;
    server.Data()->clock = Opening().clock.ToUnix();
    {
        TestGame game(
            {.chapter = 4, .save = {{"CloudResourcesData", R"({"rc_d": {"3": 777}})"}}, .servers = server.Settings()});
        SignIn(game);
        REQUIRE(game.Shows("You are signed in."));
        FundManager::Instance().FundUnlockSave(FundType::Premium, true);
        game.Run(3);
        game.RunUntil([] { return Http::UnderWay() == 0; });
    }
    DataFolder::DeleteAll();

    TestGame game({.chapter = 1, .servers = server.Settings()});
    SignIn(game);
    CHECK(game.Shows("Chapter: 4"));
    CHECK(game.Shows("777"));
    server.Add({.request = "POST /v2/account/merge", .isHeld = true});
    game.Tap("Keep this one");
    REQUIRE(game.RunUntil([&] { return !server.Requests("POST /v2/account/merge").empty(); }));
    game.Run(1);
    CHECK(!Interface::Tap(*Interface::FindShown("Settings")));
    server.Mend();
    Restart(game);
    CHECK(game.SceneName() == "Lobby");
    CHECK(LevelProgressManager::Instance()->CurrentChapterIndex == 4);
    CHECK(Gems() == 777);
    CHECK(FundManager::Instance().IsUnlocked(FundType::Premium));

    ExperienceOrbManager& orbs = ExperienceOrbManager::Instance();
    orbs.AddExp(orbs.GetNeedCount());
    orbs.Pour();
    REQUIRE(orbs.OpenBox(0));
    orbs.AddExp(5);
    PackageTriggerSystem::Instance().OnResourceShortage(ResourceType::Coin_Gold);
    REQUIRE(!PackageSystemManager::Instance().GetActivePackages().empty());
    game.Tap("Close");
    Preferences::SetInt("qj_last_saved_chapter", 4);
    Preferences::SetInt("qj_fail_count", 3);
    OfflineSystemData::SetGuide();
    Dictionary<ResourceType, int> earned;
    earned[ResourceType::Coin_Gold] = 50;
    OfflineSystemData::SetPendingRewards(earned);
    OfflineSystemManager::Instance().SaveArrangement(60);

    game.Tap("Settings");
    game.Tap("Sign out");
    Restart(game);
    CHECK(game.SceneName() == "Lobby");
    CHECK(LevelProgressManager::Instance()->CurrentChapterIndex == 0);
    CHECK(Gems() == 0);
    // The new player earns his own towers and features, but the day's box isn't there a second time.
    for (const char* mark : {"qj_last_saved_chapter", "qj_fail_count", "ui lock idArtifact"})
        CHECK_MESSAGE(!Preferences::Has(mark), std::string(mark));
    CHECK(orbs.FindBox(0)->GetReward);
    CHECK(orbs.GetExperienceOrbCount() == 0);
    CHECK(!FundManager::Instance().IsUnlocked(FundType::Premium));
    CHECK(PackageSystemManager::Instance().GetActivePackages().empty());
    CHECK(!OfflineSystemManager::IsRunning());
    CHECK(OfflineSystemData::PendingRewards().IsEmpty());
    CHECK(!OfflineSystemData::Guide());
    game.Run(3);
}

TEST_CASE("the first battle stands still while its player is between two accounts") {
    TestServer server;
    server.Data()->clock = Opening().clock.ToUnix();
    {
        TestGame game({.chapter = 4, .servers = server.Settings()});
        SignIn(game);
        REQUIRE(game.Shows("You are signed in."));
    }
    DataFolder::DeleteAll();

    TestGame game({.servers = server.Settings()});
    SignIn(game, "Pause");
    REQUIRE(game.Shows("Keep this one"));
    const double since = Time::Game();
    SUBCASE("until he restarts") {
        game.Tap("Keep this one");
        REQUIRE(game.Shows("Restart"));
        game.Run(1);
        CHECK(Time::Game() == since);
    }
    SUBCASE("until he gives up, as the server refuses") {
        game.ExpectError("[Nakama]");
        server.Add({.request = "POST /v2/account/merge", .reply = ServerReply{500}});
        game.Tap("Keep this one");
        REQUIRE(game.Shows("Address"));
        game.Run(1);
        CHECK(Time::Game() == since);
        game.Tap("Close");
        game.Run(1);
        CHECK(Time::Game() > since);
    }
}

TEST_CASE("another device's progress that arrives in the lobby is shown, and isn't overwritten") {
    TestServer server;
    server.Data()->clock = Opening().clock.ToUnix() + 60;
    server.Data()->tokenSeconds = 9000;
    int chapter = 1;
    SUBCASE("from a later chapter") {}
    SUBCASE("from this one, closed before its towers had joined") { chapter = 2; }
    TestGame game({.chapter = chapter, .servers = server.Settings()});
    game.ExpectError("[Nakama]");
    server.Data()->clock = Time::Utc() + 600;
    server.Data()->Write(NakamaManager::Instance()->UserId(), "PlayerData", "CloudChapterData",
                         R"({"ch_d_ci": 2, "ch_d_iwi": 99})");
    ResourceManager::AddResource(ResourceType::Gem_Purple, 1, {});
    REQUIRE(game.RunUntil(Session::IsLoading));
    game.WaitForScene();
    CHECK(LevelProgressManager::Instance()->CurrentChapterIndex == 2);
    CHECK(game.RunUntil([] { return UnitDataManager::Instance()->GetCurrentChapterUnlockUnitDatas(1).empty(); }));
}

TEST_CASE("what the player has done last is on the server once the game has closed") {
    TestServer server;
    server.Data()->clock = Opening().clock.ToUnix();
    {
        const TestGame game({.chapter = 4, .servers = server.Settings()});
        NakamaManager::GetData<CloudChapterData>().UpdateWaveInfo(77);
    }
    const auto data = server.Data();
    REQUIRE(data->players.size() == 1);
    const std::string place = data->players.begin()->second.storage[{"PlayerData", "CloudChapterData"}].value;
    CHECK(place == R"({"ch_d_ci":4,"ch_d_iwi":77})");
}

TEST_CASE("as it is shipped the game asks no server and offers no account") {
    int requests = 0;
    Http::Answer([&](const HttpRequest&, HttpReply&) {
        ++requests;
        return false;
    });
    {
        TestGame game({.chapter = 2});
        game.Tap("Settings");
        game.Run(20);
        CHECK(!Interface::FindShown("Sign in with Email"));
        CHECK(!Interface::FindShown("Sign out"));
    }
    Http::Answer({});
    CHECK(requests == 0);
}

TEST_CASE("the sample keeps its numbers, and puts the player among the others") {
    TestServer server;
    server.Data()->clock = Opening().clock.ToUnix();
    server.Data()->players["bo"] = {.scores = {{"PVP", 1}}, .displayName = "Bo"};
    TestGame game({.servers = server.Settings(), .scene = "BackendSample"});
    game.Tap("Load");
    REQUIRE(game.Shows("Level 0"));
    for (const char* button : {"Less", "More"}) game.Tap(*Interface::FindShown("Level 0")->Parent()->FindChild(button));
    game.Restart();
    game.Tap("Load");
    CHECK(game.Shows("Level 1"));
    CHECK(!NakamaStorage::ReadFromLocal("LevelSaveData").empty());

    Preferences::SetInt("ZR_example_Score", 1);
    Preferences::SetText("ZR_example_PlayerName", "Ada");
    game.Tap("Leaderboard");
    game.Tap("Fetch");
    CHECK(game.Shows("0 1 Ada\n1 1 Bo\n"));
}

TEST_CASE("without a network nobody signs in, and whoever wanted to goes on playing") {
    TestServer server;
    server.Data()->clock = Opening().clock.ToUnix();
    TestGame game({.chapter = 4, .servers = server.Settings()});
    game.Tap("Settings");
    Device::network = Device::Network::None;
    game.Tap("Sign in with Email");
    CHECK(game.Shows("No connection"));
    game.Tap(*Interface::FindShown("No connection")->Parent()->Parent()->FindChild("Close"));
    CHECK(game.Hides("No connection"));
    Device::network = Device::Network::Local;
    game.Tap("Sign in with Email");
    CHECK(game.Shows("Address"));
}
