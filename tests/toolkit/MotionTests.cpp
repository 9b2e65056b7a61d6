/*
 * Checks tweens, decorations and small maths by exact numbers. The worlds are stepped mostly by
 * 0.125 s, which binary fractions hold exactly, so places can be compared without tolerance. A
 * tween is started by a free function, advances with the world's frames and occupies one channel
 * of its object, such as move or scale.
 */
#include "toolkit/EZMath.h"
#include "toolkit/motion/KTweens.h"
#include "toolkit/motion/Swings.h"
#include <doctest/doctest.h>

// Adds to the current world, so a World must have been made before.
static SceneObject& Thing() { return World::Current().Root().AddChild("thing"); }

TEST_CASE("a job tween eases to its end and ignores others on its channel meanwhile") {
    World world;
    SceneObject &holder = Thing(), &thing = holder.AddChild("moved");
    holder.position = {10, 0};
    // The goal of 14 is in the world. Below a holder at 10 that is a local 4, and local places are
    // what the string lists.
    KTweenMove(thing, {14, 0}, {1, 0.25f});
    // The move channel is taken, even while the first tween still waits out its delay, so this one
    // is dropped. The scale below has a channel of its own and runs.
    KTweenMove(thing, {99, 0}, {0.5f});
    KTweenScale(thing, 3, {0.5f});
    std::string places;
    for (int frame = 0; frame < 12; ++frame) {
        world.Frame(0.125f);
        places += Text(thing.position.x, ' ');
    }
    // Two frames of delay, then eight of movement along 3t² - 2t³. At t = 0.125 that is 0.04297,
    // times 4 gives 0.171875.
    CHECK(places == "0 0 0.171875 0.625 1.265625 2 2.734375 3.375 3.828125 4 4 4 ");
    CHECK(thing.scale == Vector{3, 3, 3});
}

// One pass lasts 0.5 s. A ping-pong makes count + 2 passes: 0 gives there and back in 1 s, 1 gives
// three passes in 1.5 s, and -1 a single one. Loop and None make one pass whatever the count.
TEST_CASE("a ping-pong turns round once more than it is told, others never") {
    using enum KTweenLoopMode;
    struct Case {
        KTweenLoopMode mode;
        int count;
        float seconds, end;
    };
    for (const auto& [mode, count, seconds, end] :
         {Case{PingPong, 0, 1, 1}, Case{PingPong, 1, 1.5f, 2}, Case{PingPong, -1, 0.5f, 2}, Case{Loop, 3, 0.5f, 2},
          Case{None, 3, 0.5f, 2}}) {
        World world;
        SceneObject& thing = Thing();
        KTweenScale(thing, 2, {.duration = 0.5f, .loopMode = mode, .repeatCount = count});
        // Stops one step short of the end, so that the tween is seen playing there and finished
        // exactly one frame later.
        world.Run(seconds - 0.125f, 0.125f);
        CHECK(thing.Get<KTweens>()->IsPlaying(KTweens::Size));
        world.Frame(0.125f);
        CHECK(!thing.Get<KTweens>()->IsPlaying(KTweens::Size));
        CHECK(thing.scale.x == end);
    }
}

TEST_CASE("a killed or switched-off job tween stays where it is, and the others go on") {
    World world;
    SceneObject &killed = Thing(), &resting = Thing(), &destroyed = Thing(), &other = Thing(), &still = Thing();
    for (SceneObject* thing : {&killed, &resting, &destroyed, &other}) KTweenLocalMove(*thing, {8, 0}, {1});
    // With a duration of zero nothing happens at all; the object doesn't jump to the goal.
    KTweenLocalMove(still, {8, 0}, {0});
    KTweenLocalRotate(other, Rotation::AboutZ(90), {1});
    world.Run(0.5f, 0.125f);
    KTweenKill(killed);
    resting.SetActive(false);
    // Switching on again doesn't resume the tween, so this one stays at the 4 it had reached half
    // way.
    resting.SetActive(true);
    DestroyNow(destroyed);
    KTweenLocalMove(killed, {0, 0}, {0.5f});  // from here, at once
    world.Run(0.25f, 0.125f);
    // The kill left it at 4 and freed the channel. The new tween goes from 4 to 0 and is half way
    // after 0.25 s.
    CHECK(killed.position.x == 2);
    CHECK(resting.position.x == 4);
    world.Run(0.25f, 0.125f);
    CHECK(other.position.x == 8);
    CHECK(other.rotation.AngleZ() == doctest::Approx(90));
    CHECK(still.position.x == 0);
}

TEST_CASE("decorations turn and swell on game time") {
    World world;
    SceneObject &tilted = Thing(), &turning = tilted.AddChild("turning");
    tilted.rotation = Rotation::Euler({90, 0, 0});
    turning.Add<RotateAlways>();
    SceneObject& swelling = Thing();
    swelling.scale = {1, 2, 1};
    // Without this the course would depend on random numbers and the limits couldn't be checked.
    swelling.Add<BouncyAnimation>().Randomize = false;
    Vector least = swelling.scale, most = least;
    for (int frame = 0; frame < 100; ++frame) {
        world.Frame(0.01f);
        // Only x and y are kept and z becomes 0, which is why the checks compare with vectors of
        // two numbers.
        least = {std::min(least.x, swelling.scale.x), std::min(least.y, swelling.scale.y)};
        most = {std::max(most.x, swelling.scale.x), std::max(most.y, swelling.scale.y)};
    }
    // One second turns it by ten radians, about 573 degrees. Less two full turns that is -147,
    // within the range AngleZ gives. The tilted parent shows that it turns about its own axis.
    CHECK(turning.rotation.AngleZ() == doctest::Approx(10 / RadiansPerDegree - 360 * 2));
    CHECK((least - Vector{1, 2}).Length() < 0.001f);
    // The swelling adds 0.2 to both sides rather than scaling them: 2 grows to 2.2, not to 2.4.
    CHECK((most - Vector{1.2f, 2.2f}).Length() < 0.001f);
}

TEST_CASE("small maths") {
    // Halves go to the even step: 2.5 to 2, 3.5 to 4, and 7.5, which is one and a half fives, to
    // 10.
    CHECK(EZMath::Snap(2.5f, 1) == 2);
    CHECK(EZMath::Snap(3.5f, 1) == 4);
    CHECK(EZMath::Snap(7.5f, 5) == 10);
    // Two equal points have no direction, and the answer is zero instead of a division by zero.
    CHECK(EZMath::GetDirection({1, 2}, {1, 2}) == Vector{});
    CHECK(EZMath::ScatteredVector3({}, {1, 2, 3}, true) == Vector{1, 2, 3});
    Random::Script({0, 1, 0.5f});
    CHECK(VectorUtils::Scattered({10, 10, 10}, {1, 1, 1}, {2, 2, 2}, true) == Vector{7, 13, 12});
    CHECK(EZMath::XZAngleDeg({1, 0, 0}, {0, 0, 0}) == doctest::Approx(90));
    CHECK((VectorUtils::Rotated({-1, 0, 0}, 90, {0, 0, 1}) - Vector{0, -1, 0}).Length() < 0.0001f);

    World world;
    SceneObject& thing = Thing();
    EZMath::LookAt(thing, {0, 5, 0}, Axis::X);
    CHECK((thing.Right() - Vector{0, 1, 0}).Length() < 0.0001f);
    thing.rotation = Rotation::Euler({0, 0, 350});
    CHECK(EZMath::GetInspectorRotation(thing).z == doctest::Approx(-10));
}
