#include "TestBattle.h"

// What three players leave of the wall and of the waves, on average.
struct Average {
    Average(int chapter, int stage) {
        for (const uint64_t seed : {1, 2, 3}) {
            const Rehearsal run = PlayStage(chapter, stage, seed);
            wallLeft += run.wallLeft / 3;
            cleared += static_cast<float>(run.wavesCleared) / static_cast<float>(run.waveCount) / 3;
        }
    }
    float wallLeft = 0, cleared = 0;
};

TEST_CASE("a sensible player wins the first stages clearly and later ones narrowly") {
    OpenShippedGame();
    const Average first(0, 0);
    CHECK(first.cleared == doctest::Approx(1));
    CHECK(first.wallLeft > 0.8f);

    const Average later(3, 2);
    CHECK(later.cleared > 0.7f);
    CHECK(later.wallLeft < 0.8f);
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
