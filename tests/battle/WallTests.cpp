/*
 * Hits and heals the wall of a real battle directly and compares its health with the expected
 * sums. A fight has to be started first, as hits in the shop don't count. With true as its third
 * argument, OnTakeDamage gets through even while the shield is up.
 */
#include "TestBattle.h"
#include "battle/WallManager.h"
#include "skills/RunValues.h"

static WallManager& TheWall() { return *WallManager::Instance(); }

TEST_CASE("the wall takes damage only while there is a fight, and heals up to its limit") {
    TestBattle battle;
    battle.RunUntil(GameState::Shop);
    const float full = TheWall().MaxHealth();
    REQUIRE(full > 20);
    TheWall().OnTakeDamage(10, {}, true);
    CHECK(TheWall().CurrentHealth() == full);
    battle.Fight();
    TheWall().OnTakeDamage(10, {}, true);
    CHECK(TheWall().CurrentHealth() == full - 10);
    TheWall().AddHealth(4);
    CHECK(TheWall().CurrentHealth() == full - 6);
    TheWall().AddHealth(50);
    CHECK(TheWall().CurrentHealth() == full);
    // A lower limit pulls full health down with it.
    TheWall().SetMaxHP(full - 5);
    CHECK(TheWall().CurrentHealth() == full - 5);
}

TEST_CASE("a shield keeps hits off for so long as waves run, and leaves the chance of a miss alone") {
    TestBattle battle;
    battle.Fight();
    const float full = TheWall().MaxHealth();
    TheWall().ActivateShield(2);
    TheWall().ActivateShield(9);                  // changes nothing
    RunValues::Current().MissChancePercent = -1;  // a skill changes it meanwhile: never
    TheWall().OnTakeDamage(10, {});
    CHECK(TheWall().CurrentHealth() == full);
    TheWall().OnTakeDamage(10, {}, true);
    CHECK(TheWall().CurrentHealth() == full - 10);

    // The shield has 2 seconds of waves: 1 passes here, the 3 after the wave's end don't count,
    // and 1.1 in the next wave use it up. Had the second call stretched it to 9, it would still be
    // active.
    battle.world.Run(1, 0.02f);
    GameManager::OnWaveEndEvent.Raise(0);
    battle.world.Run(3, 0.02f);
    CHECK(TheWall().IsShieldActive());
    GameManager::OnWaveStartEvent.Raise(1);
    battle.world.Run(1.1f, 0.02f);
    CHECK(!TheWall().IsShieldActive());
    CHECK(RunValues::Current().MissChancePercent == -1);
    TheWall().OnTakeDamage(10, {});
    CHECK(TheWall().CurrentHealth() == full - 20);
}

TEST_CASE("hits on enemies may steal health for the wall") {
    TestBattle battle;
    battle.Fight();
    REQUIRE(battle.RunUntil([] { return !EnemyManager::Instance()->AliveEnemyList.empty(); }));
    // Without this loss the wall would be full, and the stolen point of health could not show.
    TheWall().OnTakeDamage(10, {}, true);
    const float before = TheWall().CurrentHealth();
    RunValues::Current().LifeStealChancePercent = 101;
    EnemyManager::GotHit.Raise(*EnemyManager::Instance()->AliveEnemyList.front().Get());
    RunValues::Current().LifeStealChancePercent = 0;
    CHECK(TheWall().CurrentHealth() == before);  // the heart still flies
    battle.world.Run(0.7f, 0.02f);
    CHECK(TheWall().CurrentHealth() == before + 1);
}
