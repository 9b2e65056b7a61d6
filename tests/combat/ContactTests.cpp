#include "base/Random.h"
#include "combat/ContactGrid.h"
#include <doctest/doctest.h>

static Outline Sphere(Vector centre, float radius) { return {.centre = centre, .radiusSquared = radius * radius}; }
static Outline Box(Vector centre, float degrees = 0, Vector size = {2, 2, 2}) {
    return Outline::Box(centre, size / 2, Rotation::AboutZ(degrees));
}

TEST_CASE("shapes touch up to a certain distance") {
    struct Case {
        const char* what;
        Outline one, other;
        bool isTouching;
    };
    for (const auto& [what, one, other, isTouching] :
         {Case{"equal spheres", Sphere({}, 1), Sphere({2, 0}, 1), true},
          Case{"equal spheres apart", Sphere({}, 1), Sphere({2.01f, 0}, 1), false},
          Case{"unequal spheres reach farther than both radii", Sphere({}, 1), Sphere({4.4f, 0}, 3), true},
          Case{"a box and a sphere beside it", Box({}), Sphere({1.4f, 0}, 0.5f), true},
          Case{"a box and a sphere apart", Box({}), Sphere({1.6f, 0}, 0.5f), false},
          Case{"a sphere in a box", Box({}), Sphere({0.3f, 0.3f}, 0), true},
          Case{"boxes side by side", Box({}), Box({2, 0}), true}, Case{"boxes apart", Box({}), Box({2.01f, 0}), false},
          Case{"a corner that reaches in", Box({}), Box({2.4f, 0}, 45), true},
          Case{"a corner that doesn't", Box({}), Box({2.45f, 0}, 45), false},
          Case{"long boxes across each other", Box({}, 45, {8, 0.2f, 1}), Box({}, -45, {8, 0.2f, 1}), true},
          Case{"long boxes past each other", Box({}, 45, {8, 0.2f, 1}), Box({1, -1}, 45, {8, 0.2f, 1}), false}}) {
        CAPTURE(what);
        CHECK(RPGPhysics::IsOverlapping(one, other) == isTouching);
        CHECK(RPGPhysics::IsOverlapping(other, one) == isTouching);
    }
}

TEST_CASE("the grid finds exactly what testing every pair finds, in the same order") {
    Random::Seed(5);
    float boxShare = 0.3f;
    bool isInRanks = false;
    SUBCASE("spheres and boxes") {}
    SUBCASE("only spheres") { boxShare = 0; }
    SUBCASE("in ranks, so that many are equally near") {
        boxShare = 0;
        isInRanks = true;
    }
    const auto any = [&](float spread) {
        Vector centre{Random::Between(-spread, spread), Random::Between(-spread, spread), Random::Between(-0.2f, 0.2f)};
        if (isInRanks) centre = {std::round(centre.x), std::round(centre.y)};
        const float size = Random::Value() < 0.1f ? 3.f : 0.4f;
        if (Random::Value() >= boxShare) return Sphere(centre, Random::Between(0.f, size));
        return Box(centre, Random::Between(0.f, 360.f),
                   Vector{Random::Between(0.f, size), Random::Between(0.f, 2 * size), 1});
    };
    ContactGrid grid;
    size_t contacts = 0;
    for (const int count : {0, 1, 300, 7, 1000, 0, 40}) {
        std::vector<Outline> outlines;
        grid.Clear();
        for (int i = 0; i < count; ++i) grid.Add(outlines.emplace_back(any(6)));
        grid.Build();
        for (int i = 0; i < 1000; ++i) {
            const Outline tester = any(8);
            std::vector<uint32_t> expected;
            int closest = -1;
            for (uint32_t number = 0; number < outlines.size(); ++number) {
                if (!RPGPhysics::IsOverlapping(tester, outlines[number])) continue;
                expected.push_back(number);
                const auto distance = [&](uint32_t other) {
                    return (outlines[other].centre - tester.centre).SquaredLength();
                };
                if (closest < 0 || distance(number) < distance(static_cast<uint32_t>(closest)))
                    closest = static_cast<int>(number);
            }
            REQUIRE(std::ranges::equal(grid.Touching(tester), expected));
            REQUIRE(grid.Closest(tester) == closest);
            contacts += expected.size();
        }
    }
    CHECK(contacts > 1000);
}
