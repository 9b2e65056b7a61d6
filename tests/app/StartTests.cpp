#include "TestGame.h"
#include "app/Game.h"
#include "audio/Audio.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/RewardCells.h"
#include "core/SceneLoader.h"
#include "core/bundles/AssetBundleManager.h"
#include "lobby/ui/PopBoxController.h"
#include "toolkit/GlobalLoader.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"
#include <doctest/doctest.h>
#include <malloc.h>

static int finishedStarts = 0;
static void CountStart() { ++finishedStarts; }

// The game as a new player starts it.
struct NewGame {
    explicit NewGame(const char* tornFile = nullptr) {
        RegisterGame();
        OpenContent();
        if (tornFile) Content::Put(tornFile, "torn");
        Scenes::Load("First");
        world.Run(0.1f);
    }
    void Wait() {
        for (int frames = 0; frames < 2000 && SceneLoader::Instance()->IsLoading(); ++frames) world.Frame(0.02f);
        world.Run(1.5f);
    }
    SceneObject& Screen() { return *Scenes::Find("First")->Object().FindChild("Loading/Screen"); }
    std::string Message() { return Screen().FindChild("Panel/Message")->Get<Label>()->text; }
    std::string Music() {
        std::string names;
        for (const auto& source : GlobalLoader::globalPrefabInstance->GetAllInChildren<AudioSource>())
            if (source->group == AudioGroup::Music && source->IsPlaying()) names += source->sound->FileName();
        return names;
    }

    Log::Capture log;
    World world;
};

TEST_CASE("a new player gets through all steps into a battle, another one into the lobby") {
    NewGame game;
    finishedStarts = 0;
    StudioHelper::OnLoadingTimeTrack.Add<&CountStart>();
    const Bar& bar = *game.Screen().FindChild("Panel/Bar")->Get<Bar>();
    std::vector<std::string> messages;
    for (float progress = 0; !Scenes::Find("Battle"); game.world.Frame(0.02f)) {
        REQUIRE(Time::Real() < 5);
        CHECK(bar.Share() >= progress);
        progress = bar.Share();
        if (messages.empty() || messages.back() != game.Message()) messages.push_back(game.Message());
    }
    CHECK(messages.size() == 11);
    CHECK(messages.back() == "Opening the gate");
    CHECK(finishedStarts == 0);
    game.Wait();
    CHECK(finishedStarts == 1);
    CHECK(Scenes::Active() == Scenes::Find("Battle"));
    CHECK(game.Music().starts_with("battle"));
    CHECK(game.Screen().Get<CanvasGroup>()->alpha == 0);
    CHECK(!game.Screen().Get<CanvasGroup>()->blocksInput);
    for (const char* reward : {"1:1", "8:1:1", "10:1:1"}) CHECK(RewardItemBase::Parse(reward).GetSprite());

    LevelProgressManager::Instance()->CurrentChapterIndex = 1;
    SceneLoader::Instance()->Initialize();
    game.Wait();
    CHECK(Scenes::Active()->Name() == "Lobby");
    CHECK(game.Music() == "lobby");
    CHECK(!Scenes::Find("Battle"));
    CHECK(finishedStarts == 1);
    StudioHelper::OnLoadingTimeTrack.Remove<&CountStart>();
}

TEST_CASE("a step that fails stops the start and says so") {
    RegisterGame();
    const auto steps = SceneLoader::startSteps;
    for (size_t broken = 0; broken <= steps.size(); ++broken) {
        NewGame game;
        SceneLoader::startSteps = steps;
        if (broken < steps.size())
            SceneLoader::startSteps[broken].action = [] { throw std::runtime_error("a spring broke"); };
        // There, but empty.
        else SceneLoader::startSteps.back().action = [] { Content::Put("scenes/Battle.json", ""); };
        const int number = broken < steps.size() ? steps[broken].number : 10;
        game.world.Run(4, 0.02f);
        CAPTURE(broken);
        CHECK(game.Message() == StudioHelper::GetTranslation(Text("Loading.", number)) + " (failed)");
        CHECK(std::ranges::any_of(game.log.lines, [&](const std::string& line) {
            return line.starts_with(Text("[SceneLoader] Loading failed at step ", number, ": "));
        }));
        CHECK(game.Screen().Get<CanvasGroup>()->alpha == 1);
        CHECK(!SceneLoader::Instance()->IsLoading());
    }
    SceneLoader::startSteps = steps;
}

TEST_CASE("a damaged installation says that it can't be loaded, and its wheel stands still") {
    const auto check = [](const char* tornFile, const char* step) {
        CAPTURE(tornFile);
        NewGame game(tornFile);
        game.world.Run(4, 0.02f);
        const SceneObject& wheel = *game.Screen().FindChild("Panel/Wheel");
        const float turned = wheel.rotation.AngleZ();
        game.world.Run(0.5f, 0.02f);
        CHECK(wheel.rotation.AngleZ() == turned);
        CHECK(game.Message() == StudioHelper::GetTranslation(step) + " (failed)");
    };
    check("Global.json", "Loading.0");
    check("battle/Wall.json", "Loading.10");
    check("config/Level Data Container.json", "Loading.2");
    AssetBundleManager::bringsTables = true;
    check("assetpack/vc.bytes", "Loading.0");
    check("bundles/config/tables.bytes", "Loading.1");
    AssetBundleManager::bringsTables = false;
}

TEST_CASE("a scene that arrives after its load was replaced goes again") {
    NewGame game;
    game.world.Run(5, 0.02f);
    SceneLoader& loader = *SceneLoader::Instance();
    loader.LoadScene(loader.OfflineKey());
    while (!Scenes::Find("Offline")) game.world.Frame(0.02f);
    loader.LoadScene(loader.LobbyKey(), {}, false);
    game.Wait();
    CHECK(!Scenes::Find("Offline"));
    CHECK(Scenes::Active()->Name() == "Lobby");
}

static size_t CountObjects(const SceneObject& object) {
    size_t count = 1 + object.Components().size();
    for (const auto& child : object.Children()) count += CountObjects(*child);
    return count;
}

TEST_CASE("a hundred changes of scene leave nothing behind") {
    NewGame game;
    game.world.Run(5, 0.02f);
    size_t objects = 0, bytes = 0;
    for (int i = 0; i < 102; ++i) {
        SceneLoader& loader = *SceneLoader::Instance();
        loader.LoadScene(i % 3 == 0 ? loader.LobbyKey() : i % 3 == 1 ? loader.OfflineKey() : loader.GameplayKey());
        game.Wait();
        game.log.lines.clear();
        game.log.levels.clear();
        if (i != 5 && i != 101) continue;
        // None are counted by the sanitizer.
        const size_t objectsNow = CountObjects(game.world.Root()), bytesNow = mallinfo2().uordblks;
        if (i == 101) {
            CHECK(objectsNow == objects);
            CHECK(bytesNow <= bytes + 20000);
        }
        objects = objectsNow;
        bytes = bytesNow;
    }
}

TEST_CASE("the living example can be left for the game, and its timer ends with it") {
    TestGame game({.scene = "Test"});
    game.ExpectError("Started! Wait Time: 2");
    PopBoxController::Instance().OpenBox("scenes/Demos");
    game.Tap("Timer");
    game.Tap("Leave");
    CHECK(game.RunUntil([] { return Scenes::Find("Battle") && !Session::IsLoading(); }));
    CHECK(!Scenes::Find("Test"));
}
