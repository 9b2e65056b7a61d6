#include <doctest/doctest.h>

class Waiter : public Component {
public:
    Routine Count() {
        for (;; ++count) co_await NextFrame();
    }
    Routine CountInside() { co_await Count(); }
    Routine WaitFor(Routine other) {
        co_await other;
        hasGoneOn = true;
    }
    int count = 0;
    bool hasGoneOn = false;
};

TEST_CASE("a stopped routine takes along what it waits for, unless others need it too") {
    World world;
    Waiter &a = world.Root().AddChild("a").Add<Waiter>(), &b = world.Root().AddChild("b").Add<Waiter>();
    Routine outer = a.CountInside();
    world.Run(0.05f);
    outer.Stop();
    world.Run(0.05f);
    CHECK(a.count == 5);

    Routine shared = b.Count(), other = a.WaitFor(shared);  // another object's own work goes on
    other.Stop();
    world.Run(0.05f);
    CHECK(b.count == 5);
    CHECK(shared.IsRunning());
}

TEST_CASE("whoever waits goes on when the other one ends early, in every world") {
    for (int life = 0; life < 2; ++life) {
        World world;
        Waiter &a = world.Root().AddChild("a").Add<Waiter>(), &b = world.Root().AddChild("b").Add<Waiter>();
        a.WaitFor(b.Count());
        world.Run(0.5f);
        CHECK(!a.hasGoneOn);
        Destroy(b.Object());
        world.Run(0.02f);
        CHECK(a.hasGoneOn);
    }
}

TEST_CASE("no routine begins while its object is switched off") {
    World world;
    Waiter& a = world.Root().AddChild("a").Add<Waiter>();
    a.Object().SetActive(false);
    a.Count();
    a.Object().SetActive(true);
    world.Run(0.05f);
    CHECK(a.count == 0);
}
