#include "TestBattle.h"
#include <chrono>

TEST_CASE("a sensible player wins the first stages clearly, and far faster than life") {
    OpenShippedGame();
    double played = 0;
    const auto begin = std::chrono::steady_clock::now();
    for (const uint64_t seed : {1, 2, 3}) {
        const Rehearsal run = PlayStage(0, 0, seed);
        CAPTURE(seed);
        CHECK(run.isWon);
        CHECK(run.wallLeft > 0.6f);
        played += run.seconds;
    }
    const double took = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    CHECK(played > 100 * took);
}

TEST_CASE("no battle gets stuck") {
    OpenShippedGame();
    for (const int chapter : {1, 2, 4, 7, 9}) CHECK(!PlayStage(chapter, chapter % 3, 5).isStuck);
}

TEST_CASE("one weak tower is not enough") {
    OpenShippedGame();
    for (const int chapter : {0, 1, 2})
        for (const uint64_t seed : {1, 2, 3}) CHECK(!PlayStage(chapter, 0, seed, 1).isWon);
}
