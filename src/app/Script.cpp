#include "app/Script.h"
#include "app/AutoPlayer.h"
#include "battle/campaign/LevelProgressManager.h"
#include "core/SceneLoader.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "render/Display.h"
#include "scene/Scenes.h"
#include "ui/Touch.h"

constexpr float DragSeconds = 0.3f, LongestWait = 20;

[[noreturn]] static void Fail(int line, std::string_view what) {
    throw std::runtime_error(Text("line ", line, ": ", what));
}

// The next word, or a text in quotation marks without them.
static std::string_view TakeWord(std::string_view& line, bool& isQuoted) {
    line.remove_prefix(std::min(line.find_first_not_of(" \t\r"), line.size()));
    isQuoted = line.starts_with('"');
    if (isQuoted) line.remove_prefix(1);
    const size_t end = std::min(line.find_first_of(isQuoted ? "\"" : " \t\r"), line.size());
    const std::string_view word = line.substr(0, end);
    line.remove_prefix(std::min(end + 1, line.size()));
    return word;
}

static ScriptStep ParseStep(std::string_view line, int number) {
    static constexpr struct {
        std::string_view word;
        ScriptStep::Kind kind;
        bool hasText;
        size_t fewest, most;  // numbers
    } forms[] = {{"wait", ScriptStep::Kind::Wait, false, 1, 1},   {"until", ScriptStep::Kind::Until, true, 0, 1},
                 {"tap", ScriptStep::Kind::TapText, true, 0, 0},  {"tap", ScriptStep::Kind::Tap, false, 2, 2},
                 {"drag", ScriptStep::Kind::Drag, false, 4, 5},   {"play", ScriptStep::Kind::Play, false, 0, 0},
                 {"stage", ScriptStep::Kind::Stage, false, 2, 2}, {"shot", ScriptStep::Kind::Shot, true, 0, 0}};

    bool isQuoted;
    const std::string_view command = TakeWord(line, isQuoted);
    ScriptStep step{{}, {}, {}, number};
    bool hasText = false;
    for (std::string_view word = TakeWord(line, isQuoted); !word.empty(); word = TakeWord(line, isQuoted)) {
        if (float value; !isQuoted && ParseNumber(word, value)) step.numbers.push_back(value);
        else step.text = word, hasText = true;
    }
    for (const auto& form : forms) {
        if (form.word != command || form.hasText != hasText || step.numbers.size() < form.fewest ||
            step.numbers.size() > form.most)
            continue;
        step.kind = form.kind;
        return step;
    }
    Fail(number, Text("'", command, "' is no step, or has not what it needs"));
}

std::vector<ScriptStep> ParseScript(std::string_view script) {
    std::vector<ScriptStep> steps;
    for (int number = 1; !script.empty(); ++number) {
        const std::string_view line = script.substr(0, script.find('\n'));
        script.remove_prefix(std::min(line.size() + 1, script.size()));
        const size_t first = line.find_first_not_of(" \t\r");
        if (first != std::string_view::npos && line[first] != '#') steps.push_back(ParseStep(line, number));
    }
    return steps;
}

static Vector OnScreen(float x, float y) { return {x, ScreenSize.y - y}; }

static Routine Drag(Vector from, Vector to, float seconds) {
    Pointer::Press(from);
    co_await NextFrame();
    for (float passed = 0; passed < seconds; passed += Time::RealStep()) {
        Pointer::MoveTo(Mixed(from, to, passed / seconds));
        co_await NextFrame();
    }
    Pointer::MoveTo(to);
    Pointer::Release();
    co_await Frames(2);
}

static bool IsShown(const std::string& text) { return Interface::FindShown(text); }
static bool IsOpen(const std::string& scene) {
    const SceneLoader* loader = SceneLoader::Instance();
    return Scenes::Find(scene) && !(loader && loader->IsLoading());
}
static bool IsTapped(const std::string& text) {
    SceneObject* element = Interface::FindShown(text);
    return element && Interface::Tap(*element);
}

static Task<bool> WaitUntil(bool (*isSo)(const std::string& text), std::string text, float seconds) {
    for (const double end = Time::Real() + seconds; !isSo(text); co_await NextFrame())
        if (Time::HasCome(end, Time::Real())) co_return false;
    co_return true;
}

Routine PlayScript(std::vector<ScriptStep> steps, std::string folder) {
    AutoPlayer player;
    for (const auto& [kind, text, numbers, line] : steps) {
        if (kind == ScriptStep::Kind::Wait) {
            co_await RealSeconds(numbers[0]);
        } else if (kind == ScriptStep::Kind::Until) {
            if (!co_await WaitUntil(IsShown, text, numbers.empty() ? LongestWait : numbers[0]))
                Fail(line, Text("'", text, "' never shows"));
        } else if (kind == ScriptStep::Kind::TapText) {
            if (!co_await WaitUntil(IsTapped, text, LongestWait))
                Fail(line, Text("'", text, IsShown(text) ? "' stays covered" : "' never shows"));
            co_await Frames(3);
        } else if (kind == ScriptStep::Kind::Tap) {
            Pointer::Press(OnScreen(numbers[0], numbers[1]));
            Pointer::Release();
            co_await Frames(3);
        } else if (kind == ScriptStep::Kind::Drag) {
            co_await Drag(OnScreen(numbers[0], numbers[1]), OnScreen(numbers[2], numbers[3]),
                          numbers.size() > 4 ? numbers[4] : DragSeconds);
        } else if (kind == ScriptStep::Kind::Play) {
            player.PlayBattle();
        } else if (kind == ScriptStep::Kind::Stage) {
            if (!co_await WaitUntil(IsOpen, "Battle", LongestWait)) Fail(line, "there is no battle to take its place");
            LevelProgressManager::Instance()->DebugSet(static_cast<int>(numbers[0]), static_cast<int>(numbers[1]));
            co_await Scenes::Unload(Scenes::Find("Battle"));
            co_await Scenes::Load("Battle");
        } else if (kind == ScriptStep::Kind::Shot) {
            co_await EndOfFrame();
            Display::DrawWorld();
            if (!Display::SavePicture(Text(folder, "/", text, ".png")))
                Fail(line, Text("'", folder, "/", text, ".png' can't be written"));
        }
    }
}
