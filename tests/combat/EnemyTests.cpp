#include "Battlefield.h"
#include "combat/Damagable.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "skills/RunValues.h"
#include <doctest/doctest.h>

using doctest::Approx;

struct EnemyLog : Component {
    void OnDamage(float amount, EnemyEntity&, bool) { damage = amount; }
    void OnDeath() { ++deaths; }
    float damage = 0;
    int deaths = 0;
};

TEST_CASE("the wave and the stage decide how strong an enemy is") {
    Battlefield field;
    for (const auto& [wave, haste] : {std::pair(0, 1.0f), {7, 1.0f}, {8, 1.15f}, {10, 1.45f}}) {
        field.Waves().AllWaveList.resize(11, field.Waves().AllWaveList[0]);
        field.Waves().CurrentWaveIndex = wave;
        const EnemyEntity& enemy = field.PutEnemy({});
        CHECK(enemy.UsingSpeed == Approx(haste * enemy.Speed));
        CHECK(enemy.HittableTarget->HealthRemaining() == 30);
        CHECK(enemy.Damagable->Health == 30);
        CHECK(enemy.Exp() == 100);
    }
    field.Waves().AllWaveList[10].HpRatio = 0;  // the template's own 10
    CHECK(field.PutEnemy({}).HittableTarget->MaxHealth() == 15);
    // Chapters repeat: 0.3 for each chapter, 2 for each wave.
    LevelProgressManager::Instance()->CurrentChapterIndex = 11;
    field.Waves().AllWaveList[10].HpRatio = 2;
    for (int life = 0; life < 2; ++life)
        CHECK(field.PutEnemy({}).HittableTarget->MaxHealth() == Approx(10 * (0.3f * 11 + 2 * 10) * 1.5f));
}

TEST_CASE("an enemy walks to its stop line and stays there") {
    Battlefield field;
    const EnemyEntity& enemy = field.PutEnemy({1, 7});
    field.Run(0.3f, 0.02f);  // the dash into the field
    const float start = enemy.WorldPosition().y;
    field.Run(0.5f, 0.02f);
    CHECK(start - enemy.WorldPosition().y == Approx(enemy.Speed / 2).epsilon(0.1));
    CHECK_FALSE(enemy.HasReachedEnd);
    field.Run(4, 0.02f);
    CHECK(enemy.HasReachedEnd);
    CHECK(enemy.WorldPosition().y == Approx(2.95f).epsilon(0.02));
}

TEST_CASE("an enemy dashes equally far into the field at any frame rate") {
    for (const float step : {1 / 60.f, 0.05f, 0.1f}) {
        CAPTURE(step);
        Battlefield field;
        EnemyEntity& enemy = field.PutEnemy({1, 9});
        enemy.DashDown(11, 0.25f);
        field.Run(0.3f, step);
        CHECK(9 - enemy.WorldPosition().y == Approx(11 * 0.25f).epsilon(0.05));
    }
}

TEST_CASE("a crowd stays on the road and before the wall, and all of it gets to strike") {
    for (const std::string kinds : {"m", "mmr", "r", "mmmmmmmmmmmmmmmmmmmmmmmmmB"}) {
        CAPTURE(kinds);
        Battlefield field;
        for (size_t i = 0; i < 26; ++i) {
            const char kind = kinds[i % kinds.size()];
            const Vector place{1.5f + 0.5f * static_cast<float>(i % 5), 9 + 0.5f * static_cast<float>(i / 5)};
            field.PutEnemy(place, kind == 'm'   ? "Melee"
                                  : kind == 'r' ? "Ranged"
                                                : "Boss1")
                .AttackSystem->CurrentDamage = 0;
        }
        field.Run(40, 1.f / 60);  // the way round a boss is long
        for (const EnemyEntity& enemy : Living(field.Enemies().AliveEnemyList)) {
            CAPTURE(enemy.Object().name);
            CHECK(enemy.CanAttack());
            CHECK(enemy.WorldPosition().y >= enemy.targetPosition);
            CHECK(std::abs(enemy.WorldPosition().x) <= 4.2f);
        }
    }
}

TEST_CASE("a runner arrives also when its steps are longer than the place where it stops") {
    Battlefield field;
    EnemyEntity& runner = field.PutEnemy({0, 9}, "Suicide");
    field.Run(0.4f, 0.02f);
    runner.Object().SetWorldPosition({0, runner.targetPosition + runner.UsingSpeed * 0.15f});
    field.Run(1, 0.1f);
    CHECK(runner.IsDead);
}

TEST_CASE("an enemy goes on only when nothing holds it any more") {
    Battlefield field;
    EnemyEntity& enemy = field.PutEnemy({0, 9});
    field.Run(0.4f, 0.02f);
    enemy.Freeze(3);
    enemy.Stun(1);
    field.Run(1.1f, 0.02f);
    CHECK(enemy.Status.GetActiveStatusEffects() == std::vector{StatusEffects::Frozen});
    enemy.Freeze(5);  // doesn't extend the first one
    const float held = enemy.WorldPosition().y;
    field.Run(1.5f, 0.02f);
    CHECK(enemy.WorldPosition().y == held);
    CHECK(enemy.Movable->IsKinematic);
    enemy.Glued(1);
    field.Run(0.6f, 0.02f);
    CHECK_FALSE(enemy.HasStatus(StatusEffects::Frozen));
    CHECK(enemy.WorldPosition().y == held);
    field.Run(1, 0.02f);
    CHECK(enemy.CanMove());
    CHECK(enemy.WorldPosition().y < held);
    CHECK_FALSE(enemy.Movable->IsKinematic);

    enemy.Status.SetBurnCount(2);
    CHECK(enemy.IsBurning());
    enemy.Status.SetBurnCount(-2);
    CHECK(enemy.Status.BurnCount() == 0);
    CHECK(enemy.Status.GetActiveStatusEffects().empty());
}

TEST_CASE("a slowed enemy is slow at once, and only for its time") {
    Battlefield field;
    EnemyEntity& enemy = field.PutEnemy({0, 9});
    field.Run(0.4f, 0.02f);
    const auto walk = [&](float seconds) {
        const float start = enemy.WorldPosition().y;
        field.Run(seconds, 0.02f);
        return start - enemy.WorldPosition().y;
    };
    enemy.MovementSpeedMultiply(1, 0.5f);
    CHECK(walk(0.9f) == Approx(0.45f * enemy.Speed).epsilon(0.05));
    field.Run(0.2f, 0.02f);
    CHECK(walk(1) == Approx(enemy.Speed).epsilon(0.1));
    enemy.Freeze(1);
    enemy.MovementSpeedMultiply(0.5f, 0.5f);
    CHECK(walk(0.9f) == 0);  // its end doesn't thaw the enemy
    field.Run(0.2f, 0.02f);
    CHECK(walk(1) == Approx(enemy.Speed).epsilon(0.1));
}

TEST_CASE("a second inversion begins anew, and only its end is told") {
    Battlefield field;
    EnemyEntity& enemy = field.PutEnemy({0, 9});
    enemy.Status.canBeInverted = true;
    std::string told;
    enemy.Invert(1, {&enemy, [&](EnemyEntity&) { told += 'a'; }});
    field.Run(0.6f, 0.05f);
    enemy.Invert(1, {&enemy, [&](EnemyEntity&) { told += 'b'; }});
    field.Run(0.6f, 0.05f);
    CHECK(enemy.HasStatus(StatusEffects::Inverted));
    field.Run(0.6f, 0.05f);
    CHECK_FALSE(enemy.HasStatus(StatusEffects::Inverted));
    CHECK(told == "b");
}

TEST_CASE("an enemy is pushed back, but not again at once, and not while it is held") {
    Battlefield field;
    EnemyEntity& enemy = field.PutEnemy({0, 8});
    field.Run(0.4f, 0.02f);
    const float start = enemy.WorldPosition().y;
    enemy.PushBack(1);
    field.Run(0.1f, 0.02f);
    enemy.PushBack(5);
    field.Run(0.12f, 0.02f);
    CHECK(enemy.WorldPosition().y == Approx(start + 1).epsilon(0.02));
    field.Run(0.2f, 0.02f);
    enemy.Freeze(1);
    const float frozen = enemy.WorldPosition().y;
    enemy.PushBack(1);
    field.Run(0.3f, 0.02f);
    CHECK(enemy.WorldPosition().y == frozen);

    EnemyEntity& far = field.PutEnemy({3, 12});
    field.Run(0.3f, 0.02f);
    far.Object().SetWorldPosition({3, 12});
    far.PushBack(0.5f);
    field.Run(0.5f, 0.02f);  // beyond the field's top it dashes back
    CHECK(far.WorldPosition().y < 9.5f);
}

TEST_CASE("a boss's bonus lowers its health, and is recorded once") {
    Battlefield field;
    EnemyEntity& boss = field.PutEnemy({0, 9}, "Boss1");
    auto& log = field.Root().Add<EnemyLog>();
    boss.OnTakeDamageEvent.Add<&EnemyLog::OnDamage>(&log);
    RunValues::Current().BossDamageMultiplier = 1.2f;
    boss.HittableTarget->ReceiveHit({.damage = 10});
    RunValues::Current().BossDamageMultiplier = 1;
    CHECK(log.damage == Approx(12));
    CHECK(boss.HittableTarget->HealthRemaining() == Approx(18));

    log.damage = 0;
    GameManager::Instance()->SetGameState(GameState::WaveEnd);
    boss.HittableTarget->ReceiveHit({.damage = 5});  // counts, but nobody speaks of it
    CHECK(log.damage == 0);
    CHECK(boss.HittableTarget->HealthRemaining() == Approx(13));
}

TEST_CASE("who dies marked explodes, and goes back to its pool") {
    Battlefield field;
    EnemyEntity &marked = field.PutEnemy({0, 8}), &neighbour = field.PutEnemy({1, 8}), &other = field.PutEnemy({4, 8});
    auto& log = field.Root().Add<EnemyLog>();
    marked.OnDeathEvent.Add<&EnemyLog::OnDeath>(&log);
    std::string hit;
    marked.MarkToExplodeOnDeath(12, 1, true, {&log, [&](HittableTarget&) { hit += 'x'; }});
    marked.MarkToExplodeOnDeath(99, 9, true, {});  // the first mark stays
    marked.HittableTarget->Die();
    marked.HittableTarget->Die();
    field.Run(0.1f, 0.02f);
    CHECK(log.deaths == 1);
    CHECK(hit == "x");
    CHECK(neighbour.HittableTarget->HealthRemaining() == 18);
    CHECK(other.HittableTarget->IsAtMaxHealth());
    const Ref<ExplodeAreaEntity> explosion = field.Root().GetInChildren<ExplodeAreaEntity>();
    field.Run(0.2f, 0.02f);
    CHECK(explosion->Object().IsActive());  // its smoke outlasts the flash
    field.Run(2.3f, 0.1f);
    CHECK_FALSE(explosion->Object().IsActive());
    CHECK(marked.Object().IsActive());
    field.Run(0.6f, 0.1f);
    CHECK_FALSE(marked.Object().IsActive());
    CHECK(&field.PutEnemy({0, 9}) == &marked);
    CHECK(marked.CanMove());
}
