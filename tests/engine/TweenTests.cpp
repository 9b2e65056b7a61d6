/*
 * Runs tweens and sequences against a simulated clock and compares where the ball is after each
 * frame and which calls were made. Stage holds the world, the ball and a diary; Note makes
 * callbacks that write into the diary, and Places runs frames and turns the positions into a short
 * text. A tween is set up with chained calls and moves only when a frame runs or it's completed by
 * hand.
 */
#include <doctest/doctest.h>

// A ball, and what is written down about it.
struct Stage {
    World world;
    // This needs the world, so it has to be declared after it.
    SceneObject& ball = world.Root().AddChild("ball");
    std::string diary;

    std::function<void()> Note(std::string what) {
        // The callback keeps a pointer to the Stage, so it mustn't be called after the Stage is
        // gone.
        return [this, what] { diary += what; };
    }
    std::string Places(int frames, float frameSeconds = 0.1f) {  // x after each frame, in tenths
        std::string places;
        for (; frames > 0; --frames) {
            world.Frame(frameSeconds);
            // Halves are rounded away from zero: a quarter of the way is 2.5 tenths and shows as
            // 3, three quarters show as 8.
            places += Text(std::lround(ball.position.x * 10), " ");
        }
        return places;
    }
};

TEST_CASE("a tween repeats, from the start or back and forth, and ends exactly") {
    // A run takes 0.4 seconds, so four frames. Starting over, the frame that ends one run already
    // shows the start of the next, hence "8 0 3". Going back counts as a run of its own, so two
    // times end at 0 and three at 10. Zero times stands for endless.
    const struct {
        int times;
        bool goesBack;
        const char* places;
    } cases[] = {{1, false, "3 5 8 10 10 10 "},
                 {2, false, "3 5 8 0 3 5 8 10 10 "},
                 {2, true, "3 5 8 10 8 5 3 0 0 "},
                 {3, true, "3 5 8 10 8 5 3 0 3 5 8 10 10 "},
                 {0, true, "3 5 8 10 8 5 3 0 3 "}};
    for (const auto& [times, goesBack, places] : cases) {
        Stage stage;
        Tween tween = Tween::MoveLocal(stage.ball, {1}, 0.4f).Along(Linear).Then(&stage.ball, stage.Note("end"));
        if (times) tween.Times(times);
        else tween.Endless();
        if (goesBack) tween.BackAndForth();
        CAPTURE(places);
        // Places writes one blank per frame, so the blanks in the expected text say how many
        // frames to run.
        CHECK(stage.Places(static_cast<int>(std::ranges::count(std::string_view(places), ' '))) == places);
        CHECK(stage.diary == (times ? "end" : ""));
        CHECK(tween.IsRunning() == (times == 0));
    }
}

TEST_CASE("a tween begins with the frame after the one that made it, from what it finds then") {
    Stage stage;
    class Thrower : public Component {
        void OnFrame() override {
            if (!tween.IsRunning()) tween = Tween::MoveLocal(Object(), {2}, 0.2f).Along(Linear).After(0.1f);
        }
        Tween tween;
    };
    stage.ball.Add<Thrower>();
    stage.world.Frame(0.1f);
    // The tween already exists but hasn't begun. It waits out 0.1 seconds in the next frame and
    // only then reads its start, so it goes from 1 to 2 over two frames: 10, 15, 20.
    stage.ball.position.x = 1;
    CHECK(stage.Places(3) == "10 15 20 ");
}

TEST_CASE("completing shows the end and tells it at once, killing does neither") {
    Stage stage;
    SUBCASE("a tween that waits") {
        Tween tween = Tween::MoveLocal(stage.ball, {1}, 1).After(5).Then(&stage.ball, stage.Note("end"));
        tween.Complete();
        // The second call finds the tween finished and must not write "end" again.
        tween.Complete();
        CHECK(stage.ball.position.x == 1);
        CHECK(stage.diary == "end");
    }
    SUBCASE("a sequence runs its calls and ends where its last part does") {
        Tween whole = Sequence(stage.ball)
                          .Append(Tween::MoveLocal(stage.ball, {1}, 1))
                          .Call(&stage.ball, stage.Note("a"))
                          .Append(Tween::MoveLocal(stage.ball, {3}, 1))
                          .Play();
        whole.Then(&stage.ball, stage.Note("b"));
        stage.world.Frame(0.5f);
        // Only half of the first part has run. Completing still makes the call between the parts,
        // then goes to the last part's end and tells it: "a" before "b".
        Tweens::CompleteAll(stage.ball);
        CHECK(stage.ball.position.x == 3);
        CHECK(stage.diary == "ab");
    }
    SUBCASE("killed") {
        Tween::MoveLocal(stage.ball, {1}, 1).Along(Linear).Then(&stage.ball, stage.Note("end"));
        stage.world.Frame(0.5f);
        Tweens::KillAll(stage.ball);
        // Two more seconds would be enough to finish the move, so a ball still at 0.5 shows that
        // it's really dead.
        stage.world.Run(2);
        CHECK(stage.ball.position.x == 0.5f);
        CHECK(stage.diary == "");
    }
    SUBCASE("an endless one is only killed") {
        Tween::MoveLocal(stage.ball, {1}, 1).Endless();
        // There is no end to jump to, so the ball stays at 0 and doesn't move in the frames after.
        Tweens::CompleteAll(stage.ball);
        CHECK(stage.Places(3) == "0 0 0 ");
    }
    SUBCASE("from its own step") {
        // Declared apart from its assignment, because the step below refers to it.
        Tween tween;
        tween = Tween::MoveLocal(stage.ball, {1}, 1)
                    .Along(Linear)
                    .OnStep(&stage.ball,
                            [&](float share) {
                                // The position is set before the step is called, so the ball rests
                                // at 5 and not at 4. The tween is killed while it's running its
                                // own callback, and "end" is never told.
                                if (share >= 0.5f) tween.Kill();
                            })
                    .Then(&stage.ball, stage.Note("end"));
        CHECK(stage.Places(7) == "1 2 3 4 5 5 5 ");
        CHECK(stage.diary == "");
    }
}

TEST_CASE("punches and shakes end exactly where they began") {
    Stage stage;
    // Fractions like 0.1 have no exact binary form, so adding and taking away offsets could leave
    // a small error. The checks below compare exactly.
    stage.ball.position = stage.ball.scale = {0.1f, 0.7f, 0.3f};
    stage.ball.rotation = Rotation::AboutZ(33);
    const Vector place = stage.ball.position;
    const Rotation turned = stage.ball.rotation;
    Tween::PunchScale(stage.ball, {0.3f, 0.3f, 0.3f}, 0.3f);
    Tween::PunchPosition(stage.ball, {7}, 0.3f, 3, 0);
    Tween::ShakeRotation(stage.ball, 40, 0.3f);
    float farthest = 0, nearest = 1;
    // 40 frames of 0.01 seconds go past the 0.3 seconds that all three effects last.
    for (int i = 0; i < 40; ++i) {
        stage.world.Frame(0.01f);
        farthest = std::max(farthest, stage.ball.position.x);
        nearest = std::min(nearest, stage.ball.position.x);
    }
    CHECK(farthest > 4);
    CHECK(nearest == place.x);  // it swings to one side only
    CHECK(stage.ball.scale == place);
    CHECK(stage.ball.position == place);
    CHECK(stage.ball.rotation == turned);
}

TEST_CASE("a sequence plays its parts in time, again from the start or backwards") {
    Stage stage;
    // The parts lie like this: move to 1 until 0.2, "a", wait until 0.3, move to 3 until 0.5, "b".
    // Join starts the scaling together with the part before it, so it runs from 0.3 to 0.4.
    const auto play = [&] {
        return Sequence(stage.ball)
            .Append(Tween::MoveLocal(stage.ball, {1}, 0.2f).Along(Linear))
            .Call(&stage.ball, stage.Note("a"))
            .Wait(0.1f)
            .Append(Tween::MoveLocal(stage.ball, {3}, 0.2f).Along(Linear))
            .Join(Tween::Scale(stage.ball, 2, 0.1f))
            .Call(&stage.ball, stage.Note("b"))
            .Play();
    };
    SUBCASE("twice") {
        play().Times(2).Then(&stage.ball, stage.Note("end"));
        // One round is five frames long. The fifth shows 0, as the second round begins there, and
        // the last one stays at 30.
        CHECK(stage.Places(11) == "5 10 10 20 0 5 10 10 20 30 30 ");
        CHECK(stage.diary == "ababend");
        CHECK(stage.ball.scale.x == 2);
    }
    SUBCASE("there and back") {
        play().Times(2).BackAndForth();
        CHECK(stage.Places(10) == "5 10 10 20 30 20 10 10 5 0 ");
        // The calls are made on the way there only, not again on the way back.
        CHECK(stage.diary == "ab");
        CHECK(stage.ball.scale.x == 1);
    }
    SUBCASE("a call that repeats for ever, stops while paused and ends with its target") {
        Tween ticks = Sequence(stage.ball).Wait(0.25f).Call(&stage.ball, stage.Note("t")).Play().Endless();
        // 1.1 seconds hold four rounds of 0.25 and leave 0.1 over. The pause adds nothing to that,
        // and 0.2 more seconds then complete the fifth round.
        stage.world.Run(1.1f, 0.1f);
        CHECK(stage.diary == "tttt");
        ticks.SetPaused(true);
        stage.world.Run(1, 0.1f);
        ticks.SetPaused(false);
        stage.world.Run(0.2f, 0.1f);
        CHECK(stage.diary == "ttttt");
        Destroy(stage.ball);
        stage.world.Run(1, 0.1f);
        CHECK(stage.diary == "ttttt");
    }
}

TEST_CASE("no length, no distance and a clock that stands still") {
    Stage stage;
    // The ball is already at its goal, so the distance and with it the time are zero. It still
    // arrives, in the first frame.
    Tween::MoveAtSpeed(stage.ball, {}, 5).Then(&stage.ball, stage.Note("arrived "));
    // With no length the count goes straight to 7 and never shows the 3.
    Tween::Count(stage.ball, 3, 7, 0, [&](int count) { stage.diary += Text(count, " "); });
    stage.world.Frame(0.01f);
    CHECK(stage.diary == "arrived 7 ");
    Time::SetScale(0);
    Tween::MoveLocal(stage.ball, {1}, 0.2f);
    // Real time ignores the scale of 0, so this one finishes while the move above stays where it
    // was.
    Tween::Scale(stage.ball, 3, 0.2f).InRealTime();
    stage.world.Run(1);
    CHECK(stage.ball.position.x == 0);
    CHECK(stage.ball.scale.x == 3);
}
