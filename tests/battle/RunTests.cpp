#include "TestBattle.h"
#include "battle/CoinManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "trial/AutoPlayer.h"
#include "ui/Touch.h"
#include "units/PlacableItem.h"
#include "units/data/UnitData.h"

// What three players leave of the wall and of the waves, on average.
struct Average {
    Average(int chapter, int stage, int towerLevel) {
        for (const uint64_t seed : {1, 2, 3}) {
            const Rehearsal run = PlayStage(chapter, stage, seed, 1000, towerLevel);
            wallLeft += run.wallLeft / 3;
            cleared += static_cast<float>(run.wavesCleared) / static_cast<float>(run.waveCount) / 3;
        }
    }
    float wallLeft = 0, cleared = 0;
};

TEST_CASE("a sensible player wins the first stages clearly and later ones narrowly") {
    OpenShippedGame();
    const Average first(0, 0, 1);
    CHECK(first.cleared == doctest::Approx(1));
    CHECK(first.wallLeft > 0.8f);

    const Average later(3, 2, 8);  // as players come there
    CHECK(later.cleared > 0.5f);   // three players differ much
    CHECK(later.wallLeft < 0.8f);
}

TEST_CASE("no battle gets stuck") {
    OpenShippedGame();
    for (const int chapter : {1, 2, 4, 7, 9}) CHECK(!PlayStage(chapter, chapter % 3, 5).isStuck);
}

TEST_CASE("one weak tower is not enough") {
    OpenShippedGame();
    for (const int chapter : {1, 2, 3})
        for (const uint64_t seed : {1, 2, 3}) {
            const Rehearsal run = PlayStage(chapter, chapter == 3 ? 2 : 0, seed, 1);
            CHECK(!run.isWon);
            CHECK(!run.isStuck);
            CHECK(run.wallLeft == 0);
        }
}

// The balls of this stage fall along the left pipe, where no tail that points right can reach them.
struct NarrowStart : TestBattle {
    explicit NarrowStart(uint64_t seed = 1) : TestBattle(3, 1, seed) { REQUIRE(RunUntil(GameState::Shop)); }
    bool ComesToFight(int mostPurchases) {
        AutoPlayer player(mostPurchases);
        const Routine play = player.PlayBattle();
        return RunUntil(GameState::Gameplay);
    }
    bool Tap(std::string_view what) {
        world.Run(1, 0.02f);
        SceneObject* element = Interface::FindShown(what);
        const bool isReached = element && Interface::Tap(*element);
        world.Run(1, 0.02f);
        return isReached;
    }
    static size_t Towers() { return GridManager::Instance()->Pieces(BlockType::Unit).size(); }
};

TEST_CASE("a player's only purchase is a tower that fires, whatever is offered first") {
    for (uint64_t seed = 1; seed <= 12; ++seed) {
        CAPTURE(seed);
        NarrowStart battle(seed);
        CHECK(battle.ComesToFight(1));
        CHECK(battle.Towers() == 1);
        CHECK(GridManager::Instance()->BouncerHolder->Children().empty());
    }
}

TEST_CASE("a player moves a tower that lies off the road, and buys only when it fits nowhere") {
    for (const Direction tail : {Direction::Left, Direction::Right}) {
        CAPTURE(tail);
        NarrowStart battle;
        InGameShopLogic& shop = *InGameShopLogic::Instance();
        PlacableItem& tower = shop.SpawnUnitWithTail(*shop.GetAllEquippedUnits()[0], tail);
        tower.Object().SetActive(true);
        tower.CanBeDragged = tower.CanBePlaced = true;
        tower.OnPurchase();
        tower.OnPlaceOnCell(*GridManager::Instance()->Grid[1][5]);
        const float coins = CoinManager::Instance()->CurrentCoinAmount();
        CHECK(battle.ComesToFight(0));
        CHECK((CoinManager::Instance()->CurrentCoinAmount() == coins) == (tail == Direction::Left));
    }
}

TEST_CASE("who has neither coins nor a tower cannot fight, but can leave") {
    NarrowStart battle;
    CoinManager::Instance()->ReduceCoin(CoinManager::MaxCap, true);
    battle.Tap("Fight");
    CHECK(GameManager::IsInState(GameState::Shop));
    CHECK(battle.Tap("Pause"));
    CHECK(battle.Tap("Leave"));
    CHECK(battle.Tap("Yes"));
    CHECK(GameManager::IsInState(GameState::GameEnd));
    battle.world.Run(3, 0.02f);
    CHECK(!battle.Tap("Pause"));  // it would stop the clock of the scene that follows
    CHECK(battle.Tap("Tap to continue"));
}
