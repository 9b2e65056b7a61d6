/*
 * Starts waves from their text form and checks who comes, when and where, and which enemies a
 * tower is given as targets. An entry says how many come and from which template, and the number
 * it begins with is the percentage of losses that brings it on. StartWave() hands a wave to the
 * EnemyManager, and steps and deaths then change its AliveEnemyList.
 */
#include "Battlefield.h"
#include "base/Random.h"
#include <doctest/doctest.h>
#include <set>

using doctest::Approx;

TEST_CASE("a group stands in rows that fit into the lane") {
    // Rows are rounded up: 26 in 7 columns need 4 rows, as three hold only 21.
    for (const auto& [count, columns, rows] : {std::tuple(9, 3, 3), {10, 5, 2}, {26, 7, 4}}) {
        const Log::Capture log;
        Battlefield field(Text("0:1:0:", count, ":0:combat/enemies/Melee:10101"));
        Random::Script({1});  // as far to the right as can be
        field.Enemies().StartWave(0, field.Waves().CurrentWaveInfo());
        // A set keeps each value once, so its size counts columns or rows. That works only while
        // everyone in a column has exactly the same x.
        std::set<float> xs, ys;
        for (const EnemyEntity& enemy : Living(field.Enemies().AliveEnemyList)) {
            xs.insert(enemy.WorldPosition().x);
            ys.insert(enemy.WorldPosition().y);
        }
        CAPTURE(count);
        CHECK(xs.size() == static_cast<size_t>(columns));
        CHECK(ys.size() == static_cast<size_t>(rows));
        CHECK(*xs.rbegin() == Approx(3.6f));
        CHECK(*ys.begin() == 15);
    }
}

TEST_CASE("a stream sends one after the other, and hurries while too few live") {
    Battlefield field("0:0:0:6:1:combat/enemies/Melee:10101");
    field.Enemies().StartWave(0, field.Waves().CurrentWaveInfo());
    CHECK(field.Enemies().AliveEnemyCount() == 0);
    field.Step(2);
    CHECK(field.Enemies().AliveEnemyCount() == 1);
    field.Step(48);
    CHECK(field.Enemies().AliveEnemyCount() == 1);
    field.Step(4);
    CHECK(field.Enemies().AliveEnemyCount() == 2);

    field.Enemies().ClearActiveSpawns();
    field.Waves().CurrentWaveIndex = 0;
    field.Enemies().StartWave(8, field.Waves().CurrentWaveInfo());  // from the second wave on it keeps five alive
    // Two are alive already, and one more comes at each step until there are five, without the
    // usual pause of about fifty steps.
    field.Step(3);
    CHECK(field.Enemies().AliveEnemyCount() == 5);
    field.Enemies().CanSpawn = false;
    // The entry still has enemies to send, and 200 steps would be time enough for them.
    field.Step(200);
    CHECK(field.Enemies().AliveEnemyCount() == 5);
}

TEST_CASE("enough deaths bring the next entry") {
    const Log::Capture log;
    Battlefield field("0:1:0:4:0:combat/enemies/Melee:10101|50:0:1:2:0:combat/enemies/Boss1:10201");
    field.Waves().RemainingEnemyOnCurrentWave = 6;
    field.Enemies().StartWave(0, field.Waves().CurrentWaveInfo());
    const auto kill = [&] { field.Enemies().AliveEnemyList[0]->HittableTarget->Die(); };
    kill();
    CHECK(field.Enemies().AliveEnemyCount() == 3);
    // Two dead of four are the 50 percent that the second entry waits for, so its two come at
    // once, without a step: 2 + 2 = 4.
    kill();
    REQUIRE(field.Enemies().AliveEnemyCount() == 4);
    CHECK(field.Enemies().AliveEnemyList[3]->WorldPosition().x == 0);
}

TEST_CASE("an announced enemy that can't come is not waited for") {
    const Log::Capture log;
    Battlefield field("0:0:0:3:0:combat/enemies/Nobody:10101|50:1:0:1:0:combat/enemies/Melee:10101");
    field.Waves().RemainingEnemyOnCurrentWave = 4;
    field.Enemies().StartWave(0, field.Waves().CurrentWaveInfo());
    field.Step();
    // The three that can't be made are taken off the number, 4 - 3 = 1, and pass for losses too,
    // so the entry at 50 percent comes.
    CHECK(field.Waves().RemainingEnemyOnCurrentWave == 1);
    REQUIRE(field.Enemies().AliveEnemyCount() == 1);
}

TEST_CASE("towers find their targets") {
    Battlefield field;
    EnemyEntity &far = field.PutEnemy({0, 13}), &near = field.PutEnemy({2, 4}), &strong = field.PutEnemy({-2, 8}),
                &twin = field.PutEnemy({3, 4});
    strong.HittableTarget->SetMaxHealth(50);
    strong.HittableTarget->SetHealthRemaining(50);
    EnemyManager& enemies = field.Enemies();
    struct {
        TargetType type;
        EnemyEntity* found;
    } cases[] = {{TargetType::First, &far},
                 {TargetType::Nearest, &near},
                 {TargetType::Farthest, &far},
                 {TargetType::MaxHP, &strong},
                 {TargetType::None, nullptr}};
    for (const auto& [type, found] : cases) CHECK(enemies.GetEnemy(type) == found);
    for (int i = 0; i < 40; ++i) {
        // GetEnemy() can repeat its last answer for a while, so another type is asked for in
        // between. Among four candidates, 40 fair draws would miss the far one about once in
        // 100000 runs.
        enemies.GetEnemy(TargetType::None);
        CHECK(enemies.GetEnemy(TargetType::Random) != &far);  // not in range yet
    }
    CHECK(enemies.GetEnemiesSortedByDistance().size() == 3);
    CHECK(enemies.GetEnemiesSortedByDistance()[2] == &strong);
    CHECK(enemies.GetClosestEnemiesFromPoint({4, 4})[0] == &twin);
    // The near one stands on the point itself, at distance 0, and is passed over.
    CHECK(enemies.GetClosestEnemyEntity({2, 4}, 0) == &twin);

    enemies.GetEnemy(TargetType::Nearest);
    near.HittableTarget->Die();
    // Until the answer is renewed, callers can be given an enemy that is dead.
    CHECK(enemies.GetEnemy(TargetType::Nearest) == &near);  // for a fifth of a second
    field.Run(0.25f, 0.05f);
    CHECK(enemies.GetEnemy(TargetType::Nearest) != &near);
}
