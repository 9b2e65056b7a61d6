/*
 * Drives two kinds of timer through frames of a set length and compares when they elapse. A
 * Clockmaker holds KTimer objects and notes a letter and the frame number whenever one elapses, so
 * A4 B4 shows both time and order. Timer is a component on a scene object, and a Listener counts
 * its ticks and finishes. Frames pass only through world.Frame and world.Run; where the exact
 * frame of the end matters, the steps are mostly 0.125, which a float holds exactly.
 */
#include "toolkit/KTimer.h"
#include "toolkit/Timer.h"
#include <doctest/doctest.h>

// Notes in which frame its timers elapse.
class Clockmaker : public Component {
public:
    KTimer& Make(char name, bool isOneShot = true) {
        KTimer& timer = *timers.emplace_back(std::make_unique<KTimer>(*this));
        timer.IsOneShot = isOneShot;
        timer.Finished.Add<&Clockmaker::Note>(this, name);
        return timer;
    }
    void Note(char name) { notes += Text(notes.empty() ? "" : " ", name, Time::Frame()); }

    // Held by pointer, so the references that Make returns stay valid when the vector grows.
    std::vector<std::unique_ptr<KTimer>> timers;
    std::string notes;
};

TEST_CASE("timers elapse in their order: repeating ones first, from the last to the first") {
    World world;
    auto& maker = world.Root().AddChild("maker").Add<Clockmaker>();
    for (char name : {'A', 'B'}) maker.Make(name).Start(0.5f);
    for (char name : {'C', 'D'}) maker.Make(name, false).Start(0.5f);
    CHECK(!maker.timers[0]->IsFinished());
    // Four frames of 0.125 s make 0.5 s: all four elapse in frame 4, and only the repeating ones
    // again in frame 8.
    for (int frame = 0; frame < 8; ++frame) world.Frame(0.125f);
    CHECK(maker.notes == "D4 C4 A4 B4 D8 C8");
    CHECK(maker.timers[0]->IsFinished());
}

TEST_CASE("a stopped timer still elapses in the next frame") {
    for (const auto& [invokes, notes] : {std::pair(false, "A2"), std::pair(true, "A1 A2")}) {
        World world;
        auto& maker = world.Root().AddChild("maker").Add<Clockmaker>();
        KTimer& timer = maker.Make('A');
        timer.Start(5);
        world.Frame(0.1f);
        // Stopped in frame 1, the timer elapses in frame 2, long before its 5 s. With invokes set,
        // Finished is raised at once as well, which puts A1 ahead of A2.
        timer.Stop(invokes);
        CHECK(timer.IsFinished());
        world.Run(1, 0.1f);
        CHECK(maker.notes == notes);
    }
}

TEST_CASE("a timer can be reset, paused and restarted, stands still with the game, and ends with its owner") {
    World world;
    auto& maker = world.Root().AddChild("maker").Add<Clockmaker>();
    KTimer &reset = maker.Make('R'), &paused = maker.Make('P'), &stoppedInPause = maker.Make('S');
    auto& orphan = maker.timers.emplace_back(std::make_unique<KTimer>(world.Root().AddChild("owner")));
    orphan->Finished.Add<&Clockmaker::Note>(&maker, 'O');
    for (KTimer* timer : {&reset, &paused, &stoppedInPause, orphan.get()}) timer->Start(0.25f);
    world.Frame(0.125f);
    // Start without a time begins again with the 0.25 s from before. Frame 2 leaves 0.125 s, the 8
    // frames at scale 0 take nothing, and frame 11 uses up the rest: R11.
    reset.Start();
    paused.Pause();
    stoppedInPause.Pause();
    // Stopping outdoes the pause: S elapses in frame 2 though it was never unpaused.
    stoppedInPause.Stop(false);
    DestroyNow(*world.Root().FindChild("owner"));
    world.Frame(0.125f);
    Time::SetScale(0);
    world.Run(1, 0.125f);
    Time::SetScale(1);
    world.Frame(0.125f);
    CHECK(maker.notes == "S2 R11");
    CHECK(paused.TimeLeft() == 0.125f);
    paused.UnPause();
    maker.timers.erase(maker.timers.begin());  // running or not, a timer may go at any time
    world.Frame(0.125f);
    CHECK(maker.notes == "S2 R11 P12");
}

TEST_CASE("many short timers leave the others in order") {
    World world;
    auto& maker = world.Root().AddChild("maker").Add<Clockmaker>();
    // a, c and so on to s take 0.5 s, the ten letters between them 0.125 s. The short ones are
    // done in frame 1 and their notes are cleared, so the rest shows whether their going moved any
    // other.
    for (int i = 0; i < 20; ++i) maker.Make(static_cast<char>('a' + i)).Start(i % 2 ? 0.125f : 0.5f);
    for (int frame = 0; frame < 2; ++frame) world.Frame(0.125f);
    maker.notes.clear();
    for (int frame = 0; frame < 2; ++frame) world.Frame(0.125f);
    CHECK(maker.notes == "a4 c4 e4 g4 i4 k4 m4 o4 q4 s4");
}

// Counts what a component timer tells.
class Listener : public Component {
public:
    Timer& Make(float seconds) {
        Timer& timer = Timer::CreateNew(Object(), seconds);
        timer.Ticked.Add<&Listener::OnTick>(this);
        timer.Finished.Add<&Listener::OnFinish>(this);
        return timer;
    }
    void OnTick() { ++ticks; }
    void OnFinish() { ++finishes; }
    int ticks = 0, finishes = 0;
};

TEST_CASE("a component timer ticks on game or real time and finishes a frame after it ran out") {
    for (const bool isReal : {false, true}) {
        World world;
        auto& listener = world.Root().AddChild("listener").Add<Listener>();
        Timer& timer = listener.Make(0.5f);
        world.Frame(0.125f);
        isReal ? timer.StartTimerRealtime() : timer.StartTimer();  // its first step is done at once
        CHECK(listener.ticks == 1);
        world.Frame(0.125f);
        timer.StartTimer();  // only resets the time
        CHECK(listener.ticks == 2);
        Time::SetScale(0);
        world.Frame(0.125f);
        // The reset set both to 0.5 s, and it left the real-time timer on real time, so only that
        // one lost 0.125 s at scale 0. It needs 3 more frames to reach zero, the other 4, and then
        // each needs one more to finish.
        CHECK(timer.TimeLeft() == (isReal ? 0.375f : 0.5f));
        Time::SetScale(1);
        for (int frame = 0; frame < (isReal ? 3 : 4); ++frame) world.Frame(0.125f);
        CHECK(!timer.IsFinished);
        world.Frame(0.125f);
        CHECK(timer.IsFinished);
        CHECK(listener.finishes == 1);
    }
}

TEST_CASE("a repeating component timer without any time finishes once a frame") {
    World world;
    auto& listener = world.Root().AddChild("listener").Add<Listener>();
    Timer& timer = listener.Make(0);
    timer.IsOneShot = false;
    timer.StartTimer();
    world.Run(0.3f, 0.1f);
    // StartTimer finishes once at once, and the 3 frames of the run add one each.
    CHECK(listener.finishes == 4);
    timer.StopTimer(false);
    world.Run(0.3f, 0.1f);
    CHECK(listener.finishes == 4);
}

TEST_CASE("stopping or switching off a component timer also calls off its delayed callbacks") {
    World world;
    auto& listener = world.Root().AddChild("listener").Add<Listener>();
    Timer& timer = listener.Make(0.3f);
    int calls = 0;
    timer.StartDelayedCallback(0, [&] { ++calls; });
    CHECK(calls == 1);
    timer.StartDelayedCallback(0.2f, [&] { ++calls; });
    world.Run(1, 0.1f);
    CHECK(calls == 2);

    timer.StartDelayedCallback(0.2f, [&] { ++calls; });
    timer.StartTimer();
    timer.StopTimer(false);
    world.Run(1, 0.1f);
    // Switching the object off ends this run for good: it doesn't go on when the object is active
    // again, so finishes stays 0.
    timer.StartTimer();
    listener.Object().SetActive(false);
    timer.StartTimer();  // not on a resting object
    listener.Object().SetActive(true);
    world.Run(1, 0.1f);
    CHECK(calls == 2);
    CHECK(listener.finishes == 0);
    timer.StartTimer();
    world.Run(1, 0.1f);
    CHECK(listener.finishes == 1);
}
