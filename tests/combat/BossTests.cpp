/*
 * Puts one special enemy or boss at a time on a real battlefield and follows it by game time:
 * where it goes, what it marks, whom it calls and what the wall loses. Harm is the exact sum of
 * the hits on the wall, so it can be compared with multiples of a boss's damage, and
 * RemainingEnemyOnCurrentWave tells how many minions were called. Many of the times run from
 * Arrive, which returns when the boss has reached his stop line. Tests with several lives bring
 * the same kind back after its death, to show that a used body starts anew.
 */
#include "Battlefield.h"
#include "base/Random.h"
#include "combat/BulletJobHandler.h"
#include "combat/Damagable.h"
#include "combat/RPGCollider.h"
#include "combat/bosses/BossShields.h"
#include "combat/bosses/FieldMark.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "combat/enemies/EnemySplitOnDeath.h"
#include "render/Renderer.h"
#include "toolkit/UniqueKey.h"
#include <doctest/doctest.h>
#include <set>

// A field whose wall outlasts every test.
struct Arena : Battlefield {
    Arena() {
        Random::Seed(7);
        WallManager::Instance()->SetMaxHP(FullWall);
        // Harm() counts from FullWall, so the wall must hold just that much from the start, not
        // the field's 100.
        WallManager::Instance()->SetCurrentHealthByForce(FullWall);
    }
    void Pass(float seconds) { Run(seconds, 0.02f); }
    // Goes one fixed step at a time and asks before each, so a test goes on right after the step
    // in which the condition came true. False means that the time ran out.
    bool PassUntil(const std::function<bool()>& hasCome, float seconds = 30) {
        for (const double end = Time::Game() + seconds; !hasCome(); Step())
            if (Time::Game() > end) return false;
        return true;
    }
    float Harm() { return FullWall - Wall(); }
    EnemyEntity& Arrive(const std::string& kind) {  // on its own legs
        EnemyEntity& enemy = PutEnemy({0, 12}, kind);
        REQUIRE(PassUntil([&] { return enemy.HasReachedEnd; }));
        return enemy;
    }
    std::string Minions() {
        std::string names;
        for (const EnemyEntity& enemy : Living(Enemies().AliveEnemyList))
            if (!enemy.IsBoss()) names += enemy.Object().name + " ";
        return names;
    }
    void KillMinions() {
        // Deaths change the live list, so the loop goes over a copy. Whoever comes out of a death
        // here is not in it and needs another call.
        const auto all = Enemies().AliveEnemyList;
        for (EnemyEntity& enemy : Living(all))
            if (!enemy.IsBoss()) enemy.HittableTarget->Die();
    }
    std::vector<Ref<FieldMark>> Marks() { return Root().GetAllInChildren<FieldMark>(); }
    // The share is of the full health, not of what is left, so 5 is five times what kills. It goes
    // through ReceiveHit, so a target that can't be hurt just now loses nothing.
    static void Hurt(HittableTarget& target, float share) { target.ReceiveHit({.damage = target.MaxHealth() * share}); }

    static constexpr float FullWall = 10000;
};

TEST_CASE("a splitter's family takes seven kills, and is the same each time it comes out of the pool") {
    Arena field;
    for (int family = 0; family < 3; ++family) {
        CAPTURE(family);
        field.Waves().RemainingEnemyOnCurrentWave = 1;
        EnemyEntity& parent = field.PutEnemy({0, 11}, "Splitter");
        field.Pass(0.4f);
        const float health = parent.HittableTarget->MaxHealth();
        parent.HittableTarget->Die();
        field.Pass(0.32f);
        const auto children = field.Enemies().AliveEnemyList;
        REQUIRE(children.size() == 2);
        CHECK(children[0]->HittableTarget->MaxHealth() == health / 2);
        CHECK(children[1]->WorldPosition().x - children[0]->WorldPosition().x == doctest::Approx(2).epsilon(0.05));

        children[0]->HittableTarget->Die();
        field.Pass(0.32f);
        // A reference this time, so it follows the list: alive[0] is the child that is left, 1 and
        // 2 are the grandchildren.
        const auto& alive = field.Enemies().AliveEnemyList;
        REQUIRE(alive.size() == 3);
        CHECK(alive[2]->HittableTarget->MaxHealth() == health / 4);
        CHECK(alive[2]->WorldPosition().x - alive[1]->WorldPosition().x == doctest::Approx(1).epsilon(0.05));
        // One parent, two children and four grandchildren make 7. Two of those grandchildren
        // haven't come yet, but are counted already.
        CHECK(field.Waves().RemainingEnemyOnCurrentWave == 7);  // this field counts nobody down
        REQUIRE(field.PassUntil([&] { return alive[2]->HasReachedEnd; }));
        CHECK(alive[2]->WorldPosition().y < 3.5f);

        field.KillMinions();
        // The first call kills the second child, and only that brings its own two children; the
        // second call takes them.
        field.KillMinions();
        CHECK(alive.empty());
        field.Pass(3.5f);
    }
}

TEST_CASE("the wave doesn't wait for a splitter's child that can't come") {
    Arena field;
    field.Waves().RemainingEnemyOnCurrentWave = 5;
    EnemyEntity& parent = field.PutEnemy({0, 9}, "Splitter");
    Reading reading;
    auto& splitter = *parent.Get<EnemySplitOnDeath>();
    // Changes the key in this one live splitter, to an enemy that has no split script, so the
    // split fails at the parent's death.
    splitter.Type().Read(&splitter, ParseJson(R"({"splitEnemyKey": "combat/enemies/keys/Melee"})", "test"), reading);
    const Log::Capture log;
    parent.HittableTarget->Die();
    CHECK(log.Has("no split on enemy script found"));
    CHECK(field.Waves().RemainingEnemyOnCurrentWave == 5);
    CHECK(field.Root().GetAllInChildren<EnemyEntity>().size() == 1);
}

TEST_CASE("a snake sways down to the wall; ice holds it, but nothing slows it") {
    Arena field;
    EnemyEntity& snake = field.PutEnemy({0, 12}, "Snake");
    snake.MovementSpeedMultiply(10, 0.1f);
    float left = 0, right = 0;
    for (int step = 0; step < 160; ++step) {
        field.Step();
        left = std::min(left, snake.WorldPosition().x);
        right = std::max(right, snake.WorldPosition().x);
    }
    CHECK(right - left > 1.5f);
    // 160 steps of 0.02 make 3.2 seconds, and at 0.86 a second the snake comes down 2.75, from 12
    // to about 9.25, as if nothing had been done to its speed.
    CHECK(snake.WorldPosition().y == doctest::Approx(12 - 3.2f * 0.86f).epsilon(0.01));
    const Vector frozenAt = snake.WorldPosition();
    snake.Freeze(1);
    field.Pass(0.9f);
    CHECK(snake.WorldPosition() == frozenAt);
    CHECK(field.PassUntil([&] { return field.Harm() > 0; }, 8));
}

TEST_CASE("a knight's shield catches shots until it breaks, and is whole in his next life") {
    Arena field;
    for (int life = 0; life < 2; ++life) {
        EnemyEntity& knight = field.PutEnemy({0, 11}, "Shielded");
        field.Pass(0.5f);
        knight.Freeze(60);
        const auto shoot = [&] {
            SceneObject& object = field.Root().AddChild("shot");
            auto& bullet = object.Add<RPGBullet>();
            bullet.Collider = object.Add<RPGCollider>();
            bullet.Collider->SetCollisionRadius(0.1f);
            bullet.CollideWith = Team::Enemy;
            // Each shot alone would kill him, so full health after three means that the shield
            // took all of them, and the fourth shot finds it broken.
            bullet.HitData.damage = knight.HittableTarget->MaxHealth();
            bullet.StartJourney(knight.WorldPosition() - Vector{0, 3}, knight.WorldPosition());
            field.Pass(1.2f);
        };
        for (int shot = 0; shot < 3; ++shot) shoot();
        CHECK(knight.HittableTarget->IsAtMaxHealth());
        CHECK(!knight.IsDead);
        shoot();
        CHECK(knight.IsDead);
        field.Pass(3.5f);
    }
}

TEST_CASE("the demon's volleys are marked on the wall before they land") {
    Arena field;
    const EnemyEntity& boss = field.Arrive("Boss1");
    field.Pass(0.5f);
    const auto marks = field.Marks();
    REQUIRE(marks.size() == 3);
    CHECK(marks[0]->WorldPosition().x != marks[1]->WorldPosition().x);
    CHECK(marks[0]->WorldPosition().y < 3);
    CHECK(field.Harm() == 0);
    field.Pass(1.5f);
    // Each of the three marks stands for one hit; the next volley comes one AttackDelay later and
    // makes it six.
    CHECK(field.Harm() == 3 * boss.AttackSystem->CurrentDamage);
    field.Pass(boss.AttackSystem->AttackDelay);
    CHECK(field.Harm() == 6 * boss.AttackSystem->CurrentDamage);
}

TEST_CASE("the dragon burns the wall in ticks, then flies to the other side") {
    Arena field;
    EnemyEntity& boss = field.Arrive("Boss2");
    field.Pass(0.2f);
    CHECK(field.Harm() == 0);
    CHECK(boss.Object().GetInChildren<LineRenderer>()->IsEnabled());
    field.Pass(3.6f);
    CHECK(field.Harm() == 6 * boss.AttackSystem->Damage);
    CHECK(boss.WorldPosition().x <= -1);
    field.Pass(3.8f);
    CHECK(boss.WorldPosition().x >= 0);
    boss.HittableTarget->Die();
    CHECK(!boss.Object().GetInChildren<LineRenderer>()->IsEnabled());
}

TEST_CASE("the kraken calls a half ring that ends in a shooter; ice interrupts it, a push doesn't double it") {
    Arena field;
    EnemyEntity& boss = field.Arrive("Boss3");
    field.Pass(0.7f);
    boss.Freeze(2);
    field.Pass(1.9f);
    // The ice lasts until 2.7 seconds after his arrival and this is 2.6, so two of the four are
    // out and the rest come after the thaw.
    CHECK(field.Minions() == "Melee Melee ");
    field.Pass(1.2f);
    CHECK(field.Minions() == "Melee Melee Melee Ranged ");
    CHECK(field.Waves().RemainingEnemyOnCurrentWave == 4);
    // Index 0 is the boss himself, so 1 and 4 are the ends of the half ring, left and right.
    CHECK(field.Enemies().AliveEnemyList[1]->WorldPosition().x < -1);
    CHECK(field.Enemies().AliveEnemyList[4]->WorldPosition().x > 1);
    boss.PushBack(1);
    field.Pass(10);
    // A push that started a ring of its own would show as 8 here already; the regular one comes in
    // the 5 seconds after.
    CHECK(field.Waves().RemainingEnemyOnCurrentWave == 4);
    field.Pass(5);
    CHECK(field.Waves().RemainingEnemyOnCurrentWave == 8);
}

TEST_CASE("the vampire steps through portals when hits add up, and attacks from where he comes out") {
    Arena field;
    EnemyEntity& boss = field.PutEnemy({0, 12}, "Boss4");
    field.Pass(0.5f);
    HittableTarget& target = *boss.HittableTarget;
    Arena::Hurt(target, 0.15f);
    CHECK(!boss.IsHidden);
    // Two hits of 15% make the 30% that sends him off; one was not enough.
    Arena::Hurt(target, 0.15f);
    field.Pass(0.4f);
    CHECK(field.Marks().size() == 1);
    CHECK(!field.Enemies().GetEnemy(TargetType::First));
    // On his way through the portal he can't be picked as a target, and a hit of five times his
    // health does nothing: 70% is left below.
    Arena::Hurt(target, 5);
    field.Pass(3.4f);
    CHECK(target.GetHealthPercentage() == doctest::Approx(0.7f));
    CHECK(field.Enemies().GetEnemy(TargetType::First) == &boss);
    CHECK(boss.VisualHolder->scale == Vector{1, 1, 1});
    const Vector place = boss.WorldPosition();
    CHECK(place.y <= 7.5f);
    boss.Freeze(0.2f);  // nor does he walk on when he thaws
    CHECK(field.PassUntil([&] { return field.Harm() > 0; }, 3));
    CHECK(boss.WorldPosition() == place);
}

TEST_CASE("the golem's shields circle him upright, take hits in his place, and thicken with each lap") {
    Arena field;
    LevelProgressManager::Instance()->LoopCount = 2;
    EnemyEntity& boss = field.PutEnemy({0, 12}, "Boss5");
    field.Pass(1);
    const auto shields = boss.Object().GetAllInChildren<BossShieldEntity>();
    REQUIRE(shields.size() == 4);
    HittableTarget& first = *shields[0]->Get<HittableTarget>();
    CHECK(first.MaxHealth() == doctest::Approx(boss.HittableTarget->MaxHealth() * 0.1f * 1.2f * 2));
    CHECK(first.WorldPosition().x > 0.5f);
    // Circling must not turn the shield itself, so its angle in the world stays zero.
    CHECK(first.Object().WorldRotation().AngleZ() == doctest::Approx(0));
    CHECK(first.Object().scale == Vector{1, 1, 1});
    Arena::Hurt(first, 1);
    CHECK(!first.IsRegistered());
    CHECK(boss.HittableTarget->IsAtMaxHealth());
    CHECK(field.PassUntil([&] { return field.Harm() > 0; }));
    boss.HittableTarget->Die();
    CHECK(!shields[1]->Get<HittableTarget>()->IsRegistered());
    field.Pass(1);
    CHECK(shields[3]->Object().scale.x == doctest::Approx(0));
    // Starts the same dead body again, without spawning; shields that had shrunk to nothing must
    // be back at full size.
    boss.Initialize(2, true);
    field.Pass(1);
    CHECK(shields[3]->Object().scale == Vector{1, 1, 1});
    CHECK(shields[3]->Get<HittableTarget>()->IsRegistered());
}

TEST_CASE("the ogre leaps onto the place that he has marked, and can't be hurt until he is there") {
    Arena field;
    EnemyEntity& boss = field.Arrive("Boss6");
    field.Pass(0.9f);
    REQUIRE(field.Marks().size() == 1);
    const float markedX = field.Marks()[0]->WorldPosition().x;
    CHECK(field.Minions() == "Suicide Suicide Ranged ");
    field.Pass(0.6f);
    CHECK(boss.VisualHolder->position.y > 1.5f);
    // The same hit as the one that kills him after the landing, but in the air it does nothing.
    Arena::Hurt(*boss.HittableTarget, 5);
    field.Pass(0.7f);
    CHECK(boss.WorldPosition().x == doctest::Approx(markedX));
    CHECK(markedX <= -1);
    CHECK(!boss.IsDead);
    Arena::Hurt(*boss.HittableTarget, 5);
    CHECK(boss.IsDead);
}

TEST_CASE("the machine patrols both sides and builds minions, also while ice stops it") {
    Arena field;
    EnemyEntity& boss = field.Arrive("Boss7");
    CHECK(field.PassUntil([&] { return boss.WorldPosition().x < -3; }, 4));
    CHECK(field.PassUntil([&] { return boss.WorldPosition().x > 3; }, 6));
    const Vector place = boss.WorldPosition();
    const int built = field.Waves().RemainingEnemyOnCurrentWave;
    CHECK(built == 3);
    boss.Freeze(3);
    field.Pass(2.9f);
    CHECK(boss.WorldPosition() == place);
    // The count grows when something is built, so the building went on while he stood frozen in
    // place.
    CHECK(field.Waves().RemainingEnemyOnCurrentWave > built);
}

TEST_CASE("the mimic tumbles inside the field and hurts the wall once with each marked crash, in each of its lives") {
    Arena field;
    for (int life = 0; life < 2; ++life) {
        CAPTURE(life);
        EnemyEntity& boss = field.Arrive("Boss8");
        const float before = field.Harm();
        REQUIRE(field.PassUntil([&] { return !field.Marks().empty(); }, 5.1f));
        CHECK(field.Harm() == before);
        CHECK(std::abs(boss.WorldPosition().x) > 0.05f);
        field.Pass(4);
        CHECK(field.Harm() - before == boss.AttackSystem->CurrentDamage);
        const auto isOutside = [&] { return std::abs(boss.WorldPosition().x) > 4.3f || boss.WorldPosition().y > 11; };
        // Runs the full 28 seconds unless he leaves the field, so here false is the good answer.
        CHECK(!field.PassUntil(isOutside, 28));
        // By now 32 seconds have gone since the first mark, which is time for four or five
        // crashes, the first one included.
        CHECK(field.Harm() - before >= 4 * boss.AttackSystem->CurrentDamage);
        CHECK(field.Harm() - before <= 5 * boss.AttackSystem->CurrentDamage);
        REQUIRE(field.PassUntil([&] { return !field.Marks().empty(); }));
        boss.HittableTarget->Die();  // in the middle of a charge
        field.Pass(3.5f);
    }
}

TEST_CASE("the gargoyle wanders and throws his shards, which grow again") {
    Arena field;
    const EnemyEntity& boss = field.Arrive("Boss9");
    const Vector home = boss.WorldPosition();
    const SceneObject& lowest = *boss.Object().FindChild("Visual/Figure/Shard1");
    field.Pass(3);
    CHECK(lowest.scale.x == 0);
    CHECK(field.Harm() == boss.AttackSystem->Damage);
    CHECK(boss.WorldPosition() != home);
    field.Pass(11.5f);
    CHECK(lowest.scale.x == 1);
    CHECK(field.Harm() == 3 * boss.AttackSystem->Damage);  // every second one is for a tower
}

TEST_CASE("a boss does nothing more when he is dead, and all of it again in his next life") {
    for (int number = 1; number <= 9; ++number) {
        CAPTURE(number);
        Arena field;
        // Adds the loss of the wall to the minions called, so that one number grows both for
        // bosses who hit and for bosses who call others.
        const auto deeds = [&] { return field.Harm() + static_cast<float>(field.Waves().RemainingEnemyOnCurrentWave); };
        std::set<const EnemyEntity*> bodies;
        for (int life = 0; life < 2; ++life) {
            const float before = deeds();
            EnemyEntity& boss = field.Arrive(Text("Boss", number));
            bodies.insert(&boss);
            CHECK(field.PassUntil([&] { return deeds() > before; }, 8));
            field.Pass(1.2f);
            // This share sends him into a portal, as in his own test, so he dies on the way.
            if (number == 4) Arena::Hurt(*boss.HittableTarget, 0.3f);
            boss.HittableTarget->Die();
            field.KillMinions();
            field.Pass(2);  // shots that were on their way
            const float atDeath = deeds();
            field.Pass(15);
            CHECK(deeds() == atDeath);
            CHECK(field.Marks().empty());
        }
        // Both lives had the same object; otherwise the second would say nothing about a reused
        // body.
        CHECK(bodies.size() == 1);
    }
}
