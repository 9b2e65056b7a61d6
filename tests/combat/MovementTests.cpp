/*
 * Moves Movable components frame by frame and compares places. A frame steps by speed times time
 * towards a destination or along a direction, while colliders in a crowd push each other apart. A
 * destination where the mover already stands still raises ReachedDestination.
 */
#include "Fight.h"
#include <doctest/doctest.h>

struct Arrivals : Component {
    void OnArrive() { ++count; }
    int count = 0;
};

static Movable& PutMover(Fight& fight, Vector place, float speed) {
    auto& mover = fight.Put<Movable>(place);
    mover.Speed = speed;
    mover.Object().SetActive(true);
    return mover;
}
static Movable& PutInCrowd(Fight& fight, Vector place) {
    Movable& mover = PutMover(fight, place, 0);
    mover.AvoidanceCollider = mover.Object().Add<RPGCollider>();
    return mover;
}

TEST_CASE("a mover goes on until it is near enough, and tells once per destination") {
    Fight fight;
    Movable& mover = PutMover(fight, {0, 2}, 10);
    auto& arrivals = fight.Put<Arrivals>({});
    mover.ReachedDestination.Add<&Arrivals::OnArrive>(&arrivals);
    mover.FreezePosY = true;
    mover.SetDestination({1.5f, 2});
    fight.Frame(0.1f);
    CHECK(mover.WorldPosition() == Vector{1, 2});
    CHECK(mover.SpeedPercent() == doctest::Approx(1));
    fight.Frame(0.1f);
    CHECK(mover.WorldPosition() == Vector{2, 2});  // past it: steps are never cut short
    // The mover is 0.5 past its goal. Within 0.6 it counts as arrived, where a smaller distance
    // would let it step back to 1.
    mover.SetStopDistance(0.6f);
    fight.Run(0.5f, 0.1f);
    CHECK(mover.WorldPosition() == Vector{2, 2});
    CHECK(arrivals.count == 1);
    mover.SetDestination({2, 2});
    fight.Frame(0.1f);
    CHECK(arrivals.count == 2);

    // The length of the direction counts as well: 10 * 0.1 * 2 leads from 2 to 0.
    mover.SetDirection({-2, 0});
    fight.Frame(0.1f);
    CHECK(mover.WorldPosition().x == doctest::Approx(0));
    mover.SetPaused(true);
    fight.Frame(0.1f);
    CHECK(mover.WorldPosition().x == doctest::Approx(0));
    mover.SetPaused(false);
    mover.SetFollowTarget(&fight.Root().AddChild("at the origin"));
    mover.StopMoving();
    CHECK(mover.SpeedPercent() == 0);
}

TEST_CASE("movers push each other out of the way") {
    Fight fight;
    Movable &left = PutInCrowd(fight, {0, 0}), &right = PutInCrowd(fight, {0.8f, 0});
    fight.Frame(0.01f);
    // Epsilon is relative to 1 plus the larger value, so about 0.0103 is allowed here.
    CHECK(left.WorldPosition().x == doctest::Approx(-0.0315).epsilon(0.01));
    CHECK(right.WorldPosition().x == doctest::Approx(0.8315).epsilon(0.01));

    // A kinematic mover isn't pushed but still pushes others.
    left.IsKinematic = true;
    const float before = left.WorldPosition().x, other = right.WorldPosition().x;
    fight.Frame(0.01f);
    CHECK(left.WorldPosition().x == before);
    CHECK(right.WorldPosition().x > other);
}

// No offset means no direction to push in, so the one put first goes left and the other right.
TEST_CASE("two movers at the very same place part") {
    Fight fight;
    const Movable &first = PutInCrowd(fight, {3, 3}), &second = PutInCrowd(fight, {3, 3});
    fight.Frame(0.01f);
    CHECK(first.WorldPosition().x < 3);
    CHECK(second.WorldPosition().x > 3);
}
