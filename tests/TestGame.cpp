#include "TestGame.h"
#include "app/Game.h"
#include "core/TimeFetcher.h"
#include "input/Pointer.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudDailyLoginRewardData.h"
#include "scene/Scenes.h"
#include "trial/Script.h"
#include "ui/Touch.h"

static Opening Registered(Opening opening) {
    RegisterGame();
    return opening;
}

TestGame::TestGame(Opening opening)
    : _getsGifts(opening.isNewcomer || opening.scene != "First" || opening.save.contains("CloudDailyLoginRewardData")),
      _session(Registered(std::move(opening))) {
    WaitForScene();
}

void TestGame::PutOffGift(double secondsAway) const {
    if (_getsGifts) return;
    auto& gift = NakamaManager::GetData<CloudDailyLoginRewardData>();
    gift.LastDailyRewardTime = TimeFetcher::UtcNow().Plus(secondsAway);
    gift.Save();
}

TestGame::~TestGame() {
    for (size_t i = 0; i < log.lines.size(); ++i) {
        const std::string& line = log.lines[i];
        const auto isMeant = [&](const std::string& words) { return line.find(words) != std::string::npos; };
        if (log.levels[i] == Log::Level::Error && std::ranges::none_of(_expectedErrors, isMeant))
            FAIL_CHECK("the game logged an error: ", line);
    }
}

bool TestGame::RunUntil(const std::function<bool()>& hasCome, float seconds) {
    for (const double end = Time::Real() + seconds; !hasCome(); GetWorld().Frame(FrameSeconds)) {
        if (Time::Real() >= end) return false;
        Session::LetOthersCatchUp(FrameSeconds);
    }
    return true;
}

void TestGame::WaitForScene() {
    GetWorld().Frame(FrameSeconds);
    REQUIRE(RunUntil([] { return !Session::IsLoading(); }));
}

void TestGame::Pass(double seconds) {
    PutOffGift(seconds);
    Session::Pass(seconds);
    Run(0.1f);
}

void TestGame::Restart(double secondsAway) {
    PutOffGift(secondsAway);
    _session.Restart(secondsAway);
    WaitForScene();
}

void TestGame::Tap(std::string_view text) {
    const auto isTapped = [text] {
        SceneObject* element = Interface::FindShown(text);
        return element && Interface::Tap(*element);
    };
    if (!RunUntil(isTapped, Patience))
        FAIL(Text("'", text, Interface::FindShown(text) ? "' stays covered" : "' never shows"));
    Run(3 * FrameSeconds);
}

void TestGame::Tap(SceneObject& element) {
    if (!RunUntil([tapped = Ref(element)] { return tapped && Interface::Tap(*tapped); }, Patience))
        FAIL("an element stays covered");
    Run(3 * FrameSeconds);
}

void TestGame::Drag(Vector from, Vector to) {
    const Routine drag = DragPointer(from, to);
    RunUntil([&] { return !drag.IsRunning(); });
}

bool TestGame::Shows(std::string_view text, float seconds) {
    return RunUntil([text] { return Interface::FindShown(text); }, seconds);
}

bool TestGame::Hides(std::string_view text, float seconds) {
    return RunUntil([text] { return !Interface::FindShown(text); }, seconds);
}

std::string TestGame::SceneName() const { return Scenes::Active() ? std::string(Scenes::Active()->Name()) : ""; }

void TestGame::Open(std::string_view scene) {
    REQUIRE(LoadGameScene(scene));
    WaitForScene();
}
