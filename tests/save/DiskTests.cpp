#include "TestGame.h"
#include "base/Base64.h"
#include "save/backend/NakamaManager.h"
#include "save/backend/session/NakamaLoginState.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudResourcesData.h"
#include "store/Journal.h"
#include "store/SaveStore.h"
#include "store/ScratchFolder.h"
#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sys/file.h>
#include <sys/resource.h>

static CloudChapterData& Position() { return NakamaManager::GetData<CloudChapterData>(); }
static std::string FileOf(std::string_view document) {
    return Text("NakamaLocal_", NakamaLoginState::DeviceID(), "/", document, ".data");
}
static std::string OnDisk(std::string_view name) {
    std::ifstream file(DataFolder::PathOf(name));
    return {std::istreambuf_iterator<char>(file), {}};
}

// By itself: nothing is flushed.
static bool DiskComesTo(bool isRefusing) {
    for (int waits = 0; waits < 1000 && DataFolder::IsRefusingWrites() != isRefusing; ++waits)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return DataFolder::IsRefusingWrites() == isRefusing;
}

TEST_CASE("progress is found again when the device's id is lost") {
    {
        TestGame game({.chapter = 3});
    }
    const std::string id = NakamaLoginState::DeviceID();
    for (const char* credentials :
         {"", "{\"nakama.log", "{}", R"({"nakama.login_state": "{\"_deviceID\": \"../x\"}"})"}) {
        CAPTURE(credentials);
        const Log::Capture log;
        DataFolder::Write("credentials.json", credentials);
        DataFolder::Open(DataFolder::Path());
        CHECK(NakamaLoginState::DeviceID() == id);
    }
    const TestGame game;
    CHECK(Position().ChapterIndex == 3);
}

TEST_CASE("numbers that no game could have saved are brought into range") {
    for (const int number : {-5, 2147483647}) {
        DataFolder::DeleteAll();
        const std::string json =
            Text(R"({"ch_d_ci":)", number, R"(,"ch_d_si":)", number, R"(,"ch_d_iwi":)", number, "}");
        TestGame game({.save = {{"CloudChapterData", json}}});
        game.Run(1);
        CHECK(game.SceneName() == (number < 0 ? "Battle" : "Lobby"));
    }
}

TEST_CASE("a reward and the mark that it was taken land together, even when the game ends halfway") {
    const std::string home = DataFolder::Path(), copy = home + "-killed";
    {
        TestGame game({.chapter = 2});
        game.ExpectError("can't be saved");
        REQUIRE(DataFolder::Flush());
        // A folder in the way stops the writing there, as a kill would.
        const std::string obstacle = DataFolder::PathOf(FileOf("CloudResourcesData") + ".temp/x");
        std::filesystem::create_directories(obstacle);
        Position().UpdateWaveInfo(41);
        NakamaManager::GetData<CloudResourcesData>().ChangeResourceAmount(99, 5);
        SaveStore::Save("taken", true);
        game.Run(TestGame::FrameSeconds);
        REQUIRE(DiskComesTo(true));
        REQUIRE(FromBase64(OnDisk(FileOf("CloudChapterData"))).ends_with("41}"));
        REQUIRE(OnDisk("saved/taken.json").empty());

        std::filesystem::remove_all(std::filesystem::path(obstacle).parent_path());
        std::filesystem::copy(home, copy, std::filesystem::copy_options::recursive);
    }
    DataFolder::Open(copy);
    {
        const TestGame game;
        CHECK(NakamaManager::GetData<CloudResourcesData>().GetResourceAmount(99) == 5);
        CHECK(DataFolder::Flush());
        CHECK(OnDisk("saved/taken.json") == "true");
        CHECK(OnDisk(Journal::File).empty());
    }
    DataFolder::Open(home);
    std::filesystem::remove_all(copy);
}

TEST_CASE("the player is told once that the disk is full, and nothing is lost when there is room again") {
    TestGame game({.chapter = 2});
    game.ExpectError("can't be saved");
    rlimit whole;
    getrlimit(RLIMIT_FSIZE, &whole);
    const rlimit nothing{0, whole.rlim_max};
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &nothing);
    int notices = 0;
    for (int wave = 1; wave <= 4; ++wave) {
        Position().UpdateWaveInfo(wave);
        DataFolder::Flush();
        if (!game.Shows("Can't save", 1)) continue;
        ++notices;
        game.Tap("OK");
        game.Run(1);
    }
    setrlimit(RLIMIT_FSIZE, &whole);
    CHECK(notices == 1);
    CHECK(std::ranges::count(game.log.levels, Log::Level::Error) == 1);

    CHECK(DiskComesTo(false));
    CHECK(FromBase64(OnDisk(FileOf("CloudChapterData"))).ends_with(R"("ch_d_iwi":4})"));
}

TEST_CASE("a folder that another game holds is refused; one that a killed first start left is taken") {
    const ScratchFolder scratch;
    const std::string home = DataFolder::Path(), other = scratch.Path();
    const int lock = open(other.c_str(), O_RDONLY);
    REQUIRE(flock(lock, LOCK_EX) == 0);
    const std::string unmarked = other + "/preferences.json";  // its first start is under way
    std::ofstream(unmarked) << "{}";
    CHECK_THROWS_WITH(DataFolder::Open(other), doctest::Contains("running already"));
    flock(lock, LOCK_UN);
    CHECK_THROWS_WITH(DataFolder::Open(other), doctest::Contains("other things"));
    CHECK(DataFolder::Path() == home);

    std::filesystem::remove(unmarked);
    std::ofstream(other + "/.data-folder.temp") << "Saved ga";
    CHECK_NOTHROW(DataFolder::Open(other));
    CHECK(flock(lock, LOCK_EX | LOCK_NB) != 0);
    close(lock);
    DataFolder::Open(home);
}
