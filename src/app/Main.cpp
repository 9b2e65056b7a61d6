#include "app/Game.h"
#include "app/Script.h"
#include "assets/Content.h"
#include "audio/Audio.h"
#include "base/Log.h"
#include "base/Random.h"
#include "platform/Device.h"
#include "render/Display.h"
#include "scene/Scenes.h"
#include "scene/World.h"
#include "store/DataFolder.h"
#include <SDL_filesystem.h>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <random>
#include <thread>

constexpr const char* Title = "Brassward";
constexpr double LongestFrame = 0.1;  // after a pause of the whole program the game goes on as if nothing had been
constexpr float ScriptFrame = 1.f / 60;

namespace {
struct Options {
    std::string scene = "First", data, script, pictures;
    uint64_t seed = 0;
    float speed = 1;  // of a script: longer frames, so that it is through sooner
};
}

static bool Parse(int count, char** words, Options& options) {
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string_view name = words[i], value = words[i + 1];
        if (name == "--scene") options.scene = value;
        else if (name == "--data") options.data = value;
        else if (name == "--script") options.script = value;
        else if (name == "--pictures") options.pictures = value;
        else if (name == "--seed" && ParseNumber(value, options.seed)) continue;
        else if (name == "--speed" && ParseNumber(value, options.speed) && options.speed > 0) continue;
        else return false;
    }
    return count % 2 == 1;
}

static std::string PlayersFolder() {
    const std::unique_ptr<char, decltype(&SDL_free)> path(SDL_GetPrefPath(nullptr, Title), SDL_free);
    return path ? path.get() : "";
}

static double DeviceClock() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

static double SecondsSinceBoot() {  // the device's sleep counts
    timespec time;
    clock_gettime(CLOCK_BOOTTIME, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

static void RunInWindow(World& world) {
    Audio::OpenDevice();
    for (double last = SecondsSinceBoot(); Display::HandleEvents();) {
        const double now = SecondsSinceBoot(), passed = now - std::exchange(last, now),
                     frame = std::min(passed, LongestFrame);
        Time::SetUtc(DeviceClock());
        Time::Skip(passed - frame);
        world.Frame(static_cast<float>(frame));
        Display::DrawWorld();
        Display::Show();
        // The display waits for the rest.
        std::this_thread::sleep_for(std::chrono::duration<double>(now + 0.9 / Device::frameRate - SecondsSinceBoot()));
    }
}

static bool RunScript(World& world, const Options& options) {
    std::ifstream file(options.script);
    if (!file) return std::fprintf(stderr, "'%s' can't be read.\n", options.script.c_str()), false;
    try {
        Routine script =
            PlayScript(ParseScript(std::string(std::istreambuf_iterator<char>(file), {})), options.pictures);
        while (script.IsRunning()) world.Frame(ScriptFrame * options.speed);
        if (!script.HasFailed()) return true;
        std::fprintf(stderr, "%s, %s\n", options.script.c_str(), script.Error().c_str());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s, %s\n", options.script.c_str(), error.what());
    }
    return false;
}

int main(int count, char** words) {
    Options options;
    if (!Parse(count, words, options)) {
        std::fputs(
            "brassward [--scene NAME] [--data FOLDER] [--seed N] [--script FILE --pictures FOLDER [--speed N]]\n",
            stderr);
        return 2;
    }
    RegisterGame();
    OpenContent();
    try {
        DataFolder::Open(options.data.empty() ? PlayersFolder() : options.data);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    const bool isScript = !options.script.empty();
    if (!Display::Open(isScript ? Display::Kind::Hidden : Display::Kind::Window, Title)) {
        std::fputs("There is no display here: `tools/shot SCRIPT FOLDER` plays the game without one and takes pictures "
                   "of it.\n",
                   stderr);
        return 1;
    }
    if (options.seed || !isScript) Random::Seed(options.seed ? options.seed : std::random_device()());

    bool isWell = true;
    {
        World world;
        Time::SetUtc(DeviceClock());
        const auto scene = Scenes::Load(options.scene);
        isWell = !scene.HasFailed();
        if (!isWell) std::fprintf(stderr, "%s\n", scene.Error().c_str());
        else if (isScript) isWell = RunScript(world, options);
        else RunInWindow(world);
    }
    Audio::CloseDevice();
    Display::Close();
    return isWell ? 0 : 1;
}
