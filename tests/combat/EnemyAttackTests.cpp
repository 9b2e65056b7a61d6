#include "Battlefield.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "combat/BulletJobHandler.h"
#include "combat/RPGCollider.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "combat/enemies/EnemyBullet.h"
#include "toolkit/EzPool.h"
#include <doctest/doctest.h>

TEST_CASE("a melee enemy strikes on arrival and in its rhythm, but not while it is frozen") {
    Battlefield field;
    EnemyEntity& enemy = field.PutAtWall();
    const float firstWait = std::exchange(enemy.AttackSystem->AttackDelay, 2);
    CHECK(field.Wall() == 96);
    field.Run(firstWait - 0.1f, 0.02f);
    CHECK(field.Wall() == 96);
    field.Run(0.2f, 0.02f);
    CHECK(field.Wall() == 92);
    enemy.Freeze(3);
    field.Run(3.1f, 0.02f);
    CHECK(field.Wall() == 92);
    field.Run(0.8f, 0.02f);
    CHECK(field.Wall() == 92);
    enemy.Stun(5);  // doesn't keep it from striking
    field.Run(0.3f, 0.02f);
    CHECK(field.Wall() == 88);
    enemy.Status.AddStatus(StatusEffects::Inverted);
    field.Run(2, 0.02f);
    CHECK(field.Wall() == 89);
}

TEST_CASE("a shot strikes when it arrives") {
    Battlefield field;
    field.PutAtWall("Ranged");
    field.Run(0.3f, 0.02f);
    CHECK(field.Wall() == 100);
    field.Run(0.3f, 0.02f);
    CHECK(field.Wall() < 100);
}

TEST_CASE("a shot that has burst at the wall can't be caught any more, and flies on undisturbed the next time") {
    Battlefield field;
    EzPool& pool = *BulletJobHandler::Instance()->EnemyBulletPool;
    const auto shoot = [&](Vector goal) {
        auto* bullet = pool.GetPoolObject<EnemyBullet>();
        bullet->Object().SetWorldPosition({0, 3});
        bullet->Object().SetActive(true);
        bullet->Shoot(goal, {});
        return bullet;
    };
    const EnemyBullet* first = shoot({0, 2.9f});
    field.Run(0.2f, 0.02f);
    SceneObject& barricade = field.Root().AddChild("barricade");
    barricade.position = {0, 2.9f};
    barricade.Add<HittableTarget>().Collider = barricade.Add<RPGCollider>();
    field.Run(0.4f, 0.02f);
    barricade.SetActive(false);

    const EnemyBullet* next = shoot({0, -7});
    REQUIRE(next == first);
    field.Run(1, 0.02f);
    CHECK(next->Object().IsActiveInScene());
}

TEST_CASE("a suicide enemy dies with its strike") {
    for (const bool isInverted : {false, true}) {
        Battlefield field;
        WallManager::Instance()->AddHealth(-50);
        EnemyEntity& enemy = field.PutEnemy({0, 5}, "Suicide");
        field.Step();
        if (isInverted) enemy.Status.AddStatus(StatusEffects::Inverted);
        enemy.AttackSystem->CurrentDamage = 8;
        enemy.ReadyToAttack();
        CHECK(enemy.IsDead);
        CHECK(field.Wall() == (isInverted ? 51 : 42));
        CHECK(field.Enemies().AliveEnemyCount() == 0);
    }
}

TEST_CASE("a launcher throws another enemy ahead, which joins the wave and can't be hit before it lands") {
    Battlefield field;
    field.Waves().RemainingEnemyOnCurrentWave = 1;
    const EnemyEntity& launcher = field.PutAtWall("Launcher");
    field.Run(0.9f, 0.02f);
    REQUIRE(field.Enemies().AliveEnemyCount() == 2);
    EnemyEntity& thrown = *field.Enemies().AliveEnemyList[1];
    CHECK(field.Waves().RemainingEnemyOnCurrentWave == 2);
    CHECK(thrown.Exp() == 0);
    thrown.HittableTarget->ReceiveHit({.damage = 999});
    CHECK_FALSE(thrown.IsDead);
    field.Run(1.5f, 0.02f);
    CHECK(launcher.WorldPosition().y - thrown.WorldPosition().y == doctest::Approx(1.5f).epsilon(0.05));
    CHECK(thrown.Object().scale == Vector{1, 1, 1});
    thrown.HittableTarget->ReceiveHit({.damage = 999});
    CHECK(thrown.IsDead);
}

TEST_CASE("a mage's bolts weaken cells, two in its life") {
    Battlefield field;
    SceneObject& board = field.Root().AddChild("board");
    auto& grid = board.Add<GridManager>();
    for (int i = 0; i < 6; ++i) grid.AllCells.emplace_back(board.AddChild("cell").Add<Cell>());
    grid.AllCells[0]->IsEntryPipe = grid.AllCells[1]->isBoundingCell = true;
    field.PutAtWall("Mage");
    field.Run(12, 0.02f);
    CHECK(std::ranges::count_if(grid.AllCells, [](const Cell* cell) { return cell->HasDamageDebuff; }) == 2);
    CHECK_FALSE(grid.AllCells[0]->HasDamageDebuff);
    CHECK(field.Wall() < 90);
}
