/*
 * Plays a new player's first two days and judges them by the diary that comes back: stages,
 * attempts, uses and kills. The journey cases share one helper, which also turns each fault in the
 * diary into a failed check, so that even a case with a single check of its own covers the whole
 * journey. The last case needs no journey: it sets a reported change of a resource against an
 * unreported one.
 */
#include "TestGame.h"
#include "app/Game.h"
#include "rewards/ResourceManager.h"
#include "trial/journey/Books.h"
#include "trial/journey/Journey.h"

static Diary FirstDays(JourneyPlan plan) {
    RegisterGame();
    plan.days = 2;
    const Diary diary = MakeJourney(std::move(plan));
    for (const std::string& fault : diary.faults) FAIL_CHECK(fault);
    return diary;
}

TEST_CASE("a new player wins his first battles, grows stronger and comes back the next day") {
    const Diary diary = FirstDays({.minutesADay = 6});
    CHECK(diary.daysWithoutGain == 0);
    REQUIRE(diary.stages.size() >= 3);
    CHECK(diary.stages[0].attempts == 1);
    CHECK(diary.stages[1].isWon);
    CHECK(diary.uses.contains("chapter box"));
    CHECK(diary.uses.contains("tower level"));
}

TEST_CASE("a new player gets all that costs neither gold nor gems") {
    const Diary diary = FirstDays({.minutesADay = 20, .takesAll = true});
    for (const char* gift : {"present", "upper track", "ad", "all skills"})
        CHECK_MESSAGE(diary.uses.contains(gift), gift);
}

TEST_CASE("neither taps at random nor kills cost a new player anything") {
    CHECK(FirstDays({.seed = 3, .minutesADay = 4, .isErratic = true, .secondsBetweenWhims = 15}).kills > 0);
}

TEST_CASE("the books notice a balance that changes without a report") {
    TestGame game({.chapter = 1});
    Books books;
    CHECK(books.Audit().empty());
    ResourceManager::AddResource(ResourceType::Coin_Gold, 70, Transaction::PlacementType::shop);
    game.Restart();
    CHECK(books.Audit().empty());
    // This goes straight to the database, past the manager that was told a placement above, so the
    // audit must return exactly one entry.
    ResourceDatabase::ChangeResourceAmount(ResourceType::Gem_Purple, 1);
    CHECK(books.Audit().size() == 1);
}
