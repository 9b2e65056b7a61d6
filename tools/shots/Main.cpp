// The program behind tools/shot and tools/gallery, which say how it is used. It is apart from the game because a script
// can give itself anything.
#include "app/Game.h"
#include "base/Numbers.h"
#include "render/Display.h"
#include "store/DataFolder.h"
#include "trial/Script.h"
#include <cstdio>

namespace {

constexpr float FrameSeconds = 1.f / 60;

struct Options {
    Opening opening;
    std::string data, script, server;
    std::string pictures;  // their folder; without one nothing is painted
    float speed = 1;       // longer frames, so that the script is through sooner
};

bool ParseValue(std::string_view name, std::string_view value, Options& options) {
    if (name == "--seed") return ParseNumber(value, options.opening.seed);
    if (name == "--speed") return ParseNumber(value, options.speed) && options.speed > 0;
    if (name == "--scene") options.opening.scene = value;
    else if (name == "--language") options.opening.language = UpperCase(std::string(value));
    else if (name == "--data") options.data = value;
    else if (name == "--server") options.server = value;
    else if (name == "--script") options.script = value;
    else if (name == "--pictures") options.pictures = value;
    else return false;
    return true;
}

std::optional<Options> Parse(int count, char** words) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view name = words[i];
        if (name == "--verbose") Log::ShowFrom(Log::Level::Info);
        else if (++i == count || !ParseValue(name, words[i], options)) return {};
    }
    if (options.data.empty() || options.script.empty()) return {};
    return options;
}

void PlayUntilRestart(World& world, const std::vector<ScriptStep>& steps, const Options& options) {
    world.Frame(FrameSeconds);  // opens the first scene
    const Routine script = PlayScript(steps, options.pictures);
    while (script.IsRunning()) {
        world.Frame(FrameSeconds * options.speed);
        Session::LetOthersCatchUp(FrameSeconds);
    }
    if (!script.HasFailed()) return;
    Display::DrawWorld();
    if (Display::IsOpen()) Display::SavePicture(Text(options.pictures, "/failed.png"));
    throw std::runtime_error(script.Error());
}

void Play(Options options) {
    RegisterGame();
    OpenContent();
    DataFolder::Open(options.data);
    Log::OpenFile(DataFolder::PathOf("log.txt"));
    if (!options.pictures.empty() && !Display::Open(Display::Kind::Hidden, "shots"))
        throw std::runtime_error("nothing here can draw pictures");

    std::vector<ScriptStep> steps = ParseScript(ReadNamedFile(options.script));
    if (!options.server.empty()) options.opening.servers = ReadNamedFile(options.server);
    PrepareOpening(options.opening, steps);
    for (Session session(options.opening);;) {
        PlayUntilRestart(session.GetWorld(), steps, options);
        const auto restart = std::ranges::find_if(steps, &ScriptStep::IsRestart);
        if (restart == steps.end()) return;
        session.Restart(restart->numbers.empty() ? 0 : restart->numbers[0] * 3600.0);
        steps.erase(steps.begin(), restart + 1);
    }
}

}

int main(int count, char** words) {
    const std::optional<Options> options = Parse(count, words);
    if (!options) {
        std::fputs("The first lines of tools/shot name the options.\n", stderr);
        return 2;
    }
    bool isWell = true;
    try {
        Play(*options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s, %s\n", options->script.c_str(), error.what());
        isWell = false;
    }
    isWell &= DataFolder::Flush();
    Display::Close();
    return isWell ? 0 : 1;
}
