/*
 * Runs the game in a window, from the command line to the exit code. Run sets up signals, types,
 * content, data folder, log and display in that order, and Play builds a session whose world
 * RunInWindow steps until a signal or the window ends it. Signal handlers only set flags, which
 * HandleSignals reads between frames. What Run throws is caught in main, which then closes
 * everything as after a normal end.
 */
#include "app/Game.h"
#include "app/Session.h"
#include "assets/Content.h"
#include "audio/Audio.h"
#include "base/Random.h"
#include "core/bundles/AssetBundleManager.h"
#include "platform/Device.h"
#include "render/Display.h"
#include "scene/Scenes.h"
#include "store/DataFolder.h"
#include <SDL_filesystem.h>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <ctime>
#include <random>
#include <sys/stat.h>
#include <thread>

constexpr const char* Title = "Brassward";
constexpr double LongestFrame = 0.1;  // after a pause of the whole program the game goes on as if nothing had been

constexpr const char* Usage = "brassward [--scene NAME] [--data FOLDER] [--seed N] [--language CODE] [--server FILE]\n"
                              "          [--verbose] [--help] [--version]\n";

namespace {
struct Options {
    std::string scene = "First", data, language, server;
    // Zero stands for none, so a given seed of 0 is drawn at random as well.
    uint64_t seed = 0;
    bool isVerbose = false, wantsHelp = false, wantsVersion = false;
};
}

static bool ParseValue(std::string_view name, std::string_view value, Options& options) {
    if (name == "--seed") return ParseNumber(value, options.seed);
    if (name == "--scene") options.scene = value;
    else if (name == "--data") options.data = value;
    else if (name == "--server") options.server = value;
    else if (name == "--language") options.language = UpperCase(std::string(value));
    else return false;
    return true;
}

static bool Parse(int count, char** words, Options& options) {
    for (int i = 1; i < count; ++i) {
        // A name with a value uses up two words, so i moves on once more below; without a word
        // left, Parse fails.
        const std::string_view name = words[i];
        if (name == "--verbose") options.isVerbose = true;
        else if (name == "--help") options.wantsHelp = true;
        else if (name == "--version") options.wantsVersion = true;
        else if (++i == count || !ParseValue(name, words[i], options)) return false;
    }
    return true;
}

// Samples keep their data apart: one of them can sign out, which deletes what was saved.
static std::string PlayersFolder(const Options& options) {
    const std::string name = Text(Title, options.scene == "First" ? "" : "-samples");
    // SDL hands over the memory, which SDL_free must take back; without a path the answer is
    // empty.
    const std::unique_ptr<char, decltype(&SDL_free)> path(SDL_GetPrefPath(nullptr, name.c_str()), SDL_free);
    return path ? path.get() : "";
}

static double DeviceClock() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

// Used for the length of frames since, unlike DeviceClock, it doesn't jump when somebody sets the
// time.
static double SecondsSinceBoot() {  // the device's sleep counts
    timespec time;
    clock_gettime(CLOCK_BOOTTIME, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

static volatile std::sig_atomic_t isToEnd = false, isToPause = false;

static void CatchSignals() {
    for (const int ending : {SIGTERM, SIGINT, SIGHUP}) std::signal(ending, [](int) { isToEnd = true; });
    // Caught rather than left to stop the process at once, so that HandleSignals can first write
    // the data out.
    std::signal(SIGTSTP, [](int) { isToPause = true; });
    std::signal(SIGXFSZ, SIG_IGN);  // a disk that takes no more is no reason to end
}

// Between two frames, where the player's progress is whole. Answers whether the game goes on.
static bool HandleSignals() {
    if (isToPause) {
        // Cleared before the stop: raise returns when the process is continued, and a flag still
        // set would stop it again a frame later.
        isToPause = false;
        DataFolder::Flush();
        std::raise(SIGSTOP);
    }
    return !isToEnd;
}

// At 60 frames a second it sleeps until 15 ms after the frame began, nine tenths of its 16.7 ms;
// after a slow frame the time is negative and there is no sleep.
static void RunInWindow(World& world) {
    Audio::OpenDevice();
    for (double last = SecondsSinceBoot(); HandleSignals() && Display::HandleEvents();) {
        const double now = SecondsSinceBoot(), passed = now - std::exchange(last, now),
                     frame = std::min(passed, LongestFrame);
        Time::SetUtc(DeviceClock());
        Device::NoticeNetwork();
        // After 5 seconds' absence the world steps by 0.1 and the other 4.9 are skipped here.
        Time::Skip(passed - frame);
        world.Frame(static_cast<float>(frame));
        Display::DrawWorld();
        Display::Show();
        // The display waits for the rest.
        std::this_thread::sleep_for(std::chrono::duration<double>(now + 0.9 / Device::frameRate - SecondsSinceBoot()));
    }
}

static void Play(const Options& options) {
    Session session({.servers = options.server.empty() ? "" : ReadNamedFile(options.server),
                     .clock = Date::FromUnix(DeviceClock()),
                     .seed = options.seed ? options.seed : std::random_device()(),
                     .language = options.language,
                     .scene = options.scene});
    RunInWindow(session.GetWorld());
}

static void Run(const Options& options) {
    CatchSignals();
    // Set before the data folder and the log are opened, as it only touches files created later.
    umask(S_IRWXG | S_IRWXO);  // no other user reads the log or anything else
    RegisterGame();
    OpenContent();
    AssetBundleManager::bringsTables = true;
    DataFolder::Open(options.data.empty() ? PlayersFolder(options) : options.data);
    Log::OpenFile(DataFolder::PathOf("log.txt"));
    if (!Display::Open(Display::Kind::Window, Title))
        throw std::runtime_error("There is no display here: `tools/shot SCRIPT FOLDER` plays the game without one and "
                                 "takes pictures of it.");
    if (const auto* icon = Content::Find<Sprite>("icons/turret")) Display::SetIcon(*icon);
    Play(options);
}

int main(int count, char** words) {
    Options options;
    if (!Parse(count, words, options)) {
        std::fputs(Usage, stderr);
        return 2;
    }
    if (options.wantsHelp || options.wantsVersion) {
        std::fputs(options.wantsHelp ? Usage : Text(Title, " ", Device::Version(), "\n").c_str(), stdout);
        return 0;
    }
    if (options.isVerbose) Log::ShowFrom(Log::Level::Info);

    bool isWell = true;
    try {
        Run(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        isWell = false;
    }
    // With &= the folder is closed even after an error, and a failed closing alone makes the exit
    // code 1.
    isWell &= DataFolder::Close();
    Audio::CloseDevice();
    Display::Close();
    return isWell ? 0 : 1;
}
