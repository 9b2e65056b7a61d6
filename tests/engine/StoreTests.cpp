/*
 * Checks what reaches the disk through DataFolder and the two stores above it, SaveStore and
 * Preferences. Restart opens the same folder again, so a value read after it must have come from
 * the files and not from memory. Several tests first spoil something on purpose, such as a file
 * size limit, broken JSON, loose rights or a folder in the way, and then check that older data
 * stays readable. Log::Capture collects the messages that the checks compare.
 */
#include "base/Date.h"
#include "store/Preferences.h"
#include "store/SaveStore.h"
#include <csignal>
#include <doctest/doctest.h>
#include <fstream>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

static void Restart() { DataFolder::Open(DataFolder::Path()); }

TEST_CASE("names never leave the data folder") {
    const Log::Capture log;
    // These cover the empty name, absolute paths, steps upwards and names with an empty or dot
    // part; "a/../../x" starts inside the folder but ends above it.
    for (const std::string_view name : {"", "/etc/x", "..", "../x", "a/../../x", "./x", "a//../x", "a/"}) {
        CAPTURE(name);
        CHECK_FALSE(DataFolder::Write(name, "x"));
        CHECK_FALSE(DataFolder::DeleteFolder(name));
        CHECK_FALSE(DataFolder::Exists(name));
    }
}

TEST_CASE("only a folder of our own is opened and emptied") {
    const std::string ours = DataFolder::Path();
    const std::string others = ours + "/others";
    DataFolder::Write("others/letter.txt", "dear");
    // This folder lies within ours and has a file in it, yet opening it throws, and the folder
    // opened before stays the current one.
    CHECK_THROWS(DataFolder::Open(others));
    CHECK_THROWS(DataFolder::Open("/"));
    CHECK(DataFolder::Path() == ours);

    // The link puts /etc inside the folder to be emptied. DeleteAll has to remove the link without
    // following it.
    symlink("/etc", (ours + "/link").c_str());
    CHECK(DataFolder::DeleteAll());
    CHECK_FALSE(DataFolder::Exists("others/letter.txt"));
    CHECK(std::ifstream("/etc/passwd").good());
}

TEST_CASE("a write that fails leaves the old file") {
    DataFolder::Write("game", "old");
    rlimit whole;
    getrlimit(RLIMIT_FSIZE, &whole);
    const rlimit small{1000, whole.rlim_max};
    // Going over the limit raises SIGXFSZ, which by default ends the process. When it's ignored,
    // the write returns an error instead, and that is what the test needs.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    Log::Capture log;
    const bool isWritten = DataFolder::Write("game", std::string(5000, 'x'));
    // The limit holds for the whole process, so it's lifted before the checks read or report
    // anything.
    setrlimit(RLIMIT_FSIZE, &whole);

    CHECK_FALSE(isWritten);
    CHECK(log.Has("'game' can't be written: File too large"));
    std::string bytes;
    CHECK(DataFolder::Read("game", bytes));
    CHECK(bytes == "old");
    // Only the old file is listed: the failed write leaves no half-written file behind.
    CHECK(DataFolder::List("") == std::vector<std::string>{"game"});
}

struct SavedUnit {
    static void Describe(Description& unit) { unit.Fields<&SavedUnit::id, &SavedUnit::cards>(); }
    int id = 0;
    std::vector<int> cards;
};

TEST_CASE("the save store keeps values by key and sets broken ones aside") {
    // The key has a slash and blanks in it, so this also shows that a key needn't be a legal file
    // name.
    SaveStore::Save("units of 1/2", std::vector<SavedUnit>{{3, {1, 2}}, {4}});
    SaveStore::Save("last day", Date(2026, 3, 1));
    SaveStore::Save("count", 7);
    Restart();
    CHECK(Printed(SaveStore::Load<std::vector<SavedUnit>>("units of 1/2")) ==
          "[{id: 3, cards: [1, 2]}, {id: 4, cards: []}]");
    CHECK(SaveStore::Load<Date>("last day") == Date(2026, 3, 1));
    CHECK(SaveStore::Load("missing", 5) == 5);
    SaveStore::Delete("last day");
    CHECK_FALSE(SaveStore::Exists("last day"));

    // An empty file, one cut short, a field of the wrong type, and valid JSON of the wrong shape:
    // each gives the fallback with id 9, and the file is renamed so that the key no longer exists.
    for (const std::string_view broken : {"", "{\"id\": 3, \"car", "{\"id\": \"x\"}", "[]"}) {
        CAPTURE(broken);
        Log::Capture log;
        DataFolder::Write("saved/unit.json", broken);
        CHECK(SaveStore::Load("unit", SavedUnit{9}).id == 9);
        CHECK(log.Has("'unit.json' can't be read and was set aside as 'unit.json.broken'"));
        CHECK_FALSE(SaveStore::Exists("unit"));
    }
    CHECK(SaveStore::Load<int>("count") == 7);
}

TEST_CASE("preferences are of three kinds and reach the disk with the frame") {
    {
        World world;
        Preferences::SetInt("sound", 3);
        Preferences::SetText("name", "Ana \"7\"");
        Preferences::SetFloat("rate", 0.1f);
        // Asking for another kind than the stored one gives the fallback; nothing is converted.
        CHECK(Preferences::GetText("sound", "none") == "none");
        CHECK(Preferences::GetInt("rate", -1) == -1);
        world.Frame(0.01f);
        Restart();
        CHECK(Preferences::GetInt("sound") == 3);
        CHECK(Preferences::GetFloat("rate") == 0.1f);

        Preferences::SetText("sound", "loud");  // takes the place of the number
        CHECK(Preferences::GetInt("sound", -1) == -1);
        Preferences::Delete("name");
        // The frame before wrote "name" to the disk, and its deletion is only in memory so far, so
        // opening the folder again brings it back.
        Restart();  // as after a crash: the frame has not ended
        CHECK(Preferences::Has("name"));
        // No frame follows this. The value gets to the disk when the block ends and the World is
        // destroyed.
        Preferences::SetInt("sound", 4);
    }
    Restart();
    CHECK(Preferences::GetInt("sound") == 4);
}

static unsigned RightsOf(const std::string& path) {
    struct stat facts;
    REQUIRE_MESSAGE(stat(path.c_str(), &facts) == 0, path);
    return facts.st_mode & 0777;
}

TEST_CASE("nobody but the player can read what the game saves, also when the folder was open before") {
    const std::string folder = DataFolder::Path();
    Credentials::Set("token", "abc");
    DataFolder::Write("account/units", "x");
    // The empty name stands for the folder itself. Opening takes away the rights of group and
    // others and leaves the owner's, so 0777 becomes 0700, even for the file "units".
    for (const char* name : {"", "/account", "/account/units"}) chmod((folder + name).c_str(), 0777);
    Restart();
    CHECK(Credentials::Get("token") == "abc");
    CHECK(RightsOf(folder) == 0700);
    CHECK(RightsOf(folder + "/account") == 0700);
    CHECK(RightsOf(folder + "/account/units") == 0700);
    CHECK(RightsOf(folder + "/credentials.json") == 0600);
}

TEST_CASE("the folder is closed in good order, also when the disk takes no more") {
    const std::string folder = DataFolder::Path();
    const Log::Capture log;
    // This makes "obstacle.temp" a folder with something in it, so that saving "obstacle" fails
    // and Close has to report it.
    DataFolder::Write("obstacle.temp/x", "in the way");
    DataFolder::Save("obstacle", "new");
    CHECK_FALSE(DataFolder::Close());
    CHECK_FALSE(DataFolder::Write("late", "x"));
    // Save returns nothing to check here, so the test opens the folder again and looks for the
    // file.
    DataFolder::Save("late", "x");
    DataFolder::Open(folder);
    CHECK_FALSE(DataFolder::Exists("late"));
}

TEST_CASE("what a server says can't command the terminal that shows the log") {
    const Log::Capture log;
    // The literal is split because a hex escape takes in every hex digit that follows, and would
    // swallow the 5.
    Log::Error("Refused: \x1B]0;mine\a\x1B[2J\xC2\x9B"
               "5m \r\x7Fç\nnext");
    // Escape, bell, carriage return and delete become one question mark each, and so do the two
    // bytes C2 9B, which are a single control character. The line break and the ç stay.
    CHECK(log.lines.at(0) == "Refused: ?]0;mine??[2J?5m ??ç\nnext");
}
