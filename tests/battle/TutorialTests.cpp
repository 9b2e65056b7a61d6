/*
 * Plays the first stage in the whole game with drags, taps and an automatic player, and checks
 * what its tutorial allows. FirstStage wraps the opened battle: FollowHand does with the finger
 * what the guide shows, and PlayUntil hands over to the automatic player until a condition comes.
 * The tests bring the stage to some point in one of these ways, do something of their own there,
 * and then look at towers, coins, game state or spotlight.
 */
#include "TestRun.h"
#include "base/Random.h"
#include "battle/DragGuide.h"
#include "battle/board/RecycleBin.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "input/Pointer.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/UIFocus.h"
#include "trial/AutoPlayer.h"
#include "ui/Touch.h"
#include "units/UnitCommon.h"

struct FirstStage : TestRun {
    explicit FirstStage(uint64_t seed = 1) : TestRun({.seed = seed}) {}
    void FollowHand() {  // with the finger, exactly as it shows
        REQUIRE(RunUntil([] { return DragGuide::Instance()->TargetItem(); }));
        Drag(On(*DragGuide::Instance()->TargetItem()), On(*DragGuide::Instance()->TargetCell()));
        Run(0.5f);
    }
    // Each call starts a new player, which is kept for as long as the wait lasts; a condition that
    // doesn't come within 600 seconds ends the test.
    void PlayUntil(const std::function<bool()>& hasCome) {
        AutoPlayer player;
        const Routine play = player.PlayBattle();
        REQUIRE(RunUntil(hasCome, 600));
    }
    static size_t Towers() { return GridManager::Instance()->Pieces(BlockType::Unit).size(); }
};

TEST_CASE("the first stage pays exactly its offers, and lets the player fight when he has followed the hand") {
    FirstStage run;
    run.Tap("Fight");
    CHECK(run.Shows("No tower reaches the balls yet!", 0.5f));
    CHECK(run.Coins() == run.Slot(0).CurrentPrice() + run.Slot(1).CurrentPrice() + run.Slot(2).CurrentPrice());
    const GridManager& board = *GridManager::Instance();
    run.Drag(run.On(*run.Slot(2).PlacableItem()), run.Below(*board.At(2, 2)));  // another piece
    run.Drag(run.On(*run.Slot(0).PlacableItem()), run.Below(*board.At(4, 5)));  // another cell
    run.Run(0.5f);
    CHECK(run.Towers() == 0);

    run.FollowHand();
    // Three offers have to be placed. After only one of them these buttons must not start the
    // fight.
    for (const char* button : {"Fight", "Reroll", "Ball"}) run.Tap(button);
    CHECK(GameManager::IsInState(GameState::Shop));
    run.FollowHand();
    run.FollowHand();
    CHECK(run.Coins() == 0);
    run.Tap("Fight");
    CHECK(GameManager::IsInState(GameState::Gameplay));

    run.PlayUntil(GameplayTutorialManager::IsAllTutorialComplete);
    CHECK(board.At(2, 4)->CellBlock->Get<UnitCommon>()->MergeLevel() == 2);
    run.PlayUntil([&] { return board.BallCount == 2; });
    run.Run(0.1f);
    CHECK(!CommonStuffs::Instance()->UIFocus->IsEnabled());
    run.PlayUntil([] { return GameManager::IsInState(GameState::GameEnd); });
    CHECK(GameManager::Instance()->IsWin);
}

TEST_CASE("the last tower of the first stage can't be sold") {
    FirstStage run;
    run.PlayUntil(GameplayTutorialManager::IsAllTutorialComplete);
    run.Run(1.5f);
    // The count is 1 after both rounds, so the second drag to the bin has taken nothing, whatever
    // the first one sold. The piece is looked up anew each time, since the one before may be gone.
    for (int sale = 0; sale < 2; ++sale) {
        Pointer::Press(run.On(*GridManager::Instance()->Pieces(BlockType::Unit)[0]));
        run.Run(0.1f);
        Pointer::MoveTo(run.Below(*RecycleBin::Instance()));
        run.Run(0.3f);
        Pointer::Release();
        run.Run(0.5f);
        CHECK(run.Towers() == 1);
    }
}

TEST_CASE("whoever leaves under the spotlight finds the next screen free") {
    FirstStage run;
    run.PlayUntil([] { return GameplayTutorialManager::Instance()->IsShowingBall(); });
    // doctest runs the whole test case once for each subcase, so both ways out start from a fresh
    // FirstStage under the spotlight.
    SUBCASE("by a restart") { run.Reopen(); }
    SUBCASE("by another scene") { run.Open("Battle"); }
    CHECK(!CommonStuffs::Instance()->UIFocus->IsEnabled());
    run.WaitForShop();
    run.FollowHand();
    CHECK(run.Towers() == 1);
}

TEST_CASE("what merges glows in the first stage's shops, not in its fights") {
    FirstStage run;
    run.PlayUntil([] { return GameplayTutorialManager::Instance()->IsShowingBall(); });
    const auto isAnyGlowing = [] {
        return std::ranges::any_of(GridManager::Instance()->Pieces(BlockType::Unit), [](const PlacableItem* piece) {
            return piece->Object().FindChild("MergeHint")->Get<ParticleEffect>()->IsPlaying();
        });
    };
    CHECK(isAnyGlowing());
    run.Fight();
    run.Run(2);
    CHECK(!isAnyGlowing());
}

TEST_CASE("no touches in the shops strand a player in the first stage") {
    for (const uint64_t seed : {1, 2, 3}) {
        CAPTURE(seed);
        // Each seed has to start at the first stage, so what the run before it saved must go
        // before the game opens.
        DataFolder::DeleteAll();
        FirstStage run(seed);
        const auto anywhere = [] { return Vector{Random::Between(0.f, 1080.f), Random::Between(0.f, 1000.f)}; };
        const auto inShop = [] { return Vector{Random::Between(0.f, 1080.f), Random::Between(20.f, 220.f)}; };
        for (int round = 0; round < 8 && !GameManager::IsInState(GameState::GameEnd); ++round) {
            for (int touch = 0; touch < 12; ++touch) {
                // Odd touches start in the strip where y is 20 to 220, and every third one is a
                // tap: 0, 3, 6 and 9 end where they began, and of these 3 and 9 lie in the strip.
                const Vector from = touch % 2 ? inShop() : anywhere();
                run.Drag(from, touch % 3 ? anywhere() : from);
            }
            if (run.Shows("Close", 1)) run.Tap("Close");  // a tap may have opened a tower's panel
            const double end = Time::Real() + Random::Between(1.f, 12.f);
            run.PlayUntil([end] { return Time::Real() > end; });
        }
        run.PlayUntil([] { return GameManager::IsInState(GameState::GameEnd); });
        CHECK(GameManager::Instance()->IsWin);
    }
}
