/*
 * Shoots and explodes with pooled objects that are built from JSON templates. GetBullet() picks
 * the pool that belongs to a UniqueKey; the shooter sends the bullet off, its hit lets the
 * splitter fetch three more from the second pool, and they go back when they are done.
 * ShootingRange builds that whole setup anew for each test, and running it moves everything on.
 */
#include "Fight.h"
#include "combat/ExplodeAreaEntity.h"
#include "combat/RPGBulletShooter.h"
#include "combat/Register.h"
#include "combat/StatusPoolManager.h"
#include "toolkit/Register.h"
#include <doctest/doctest.h>

// A shooter whose bullets come from a pool and burst into three where they hit.
struct ShootingRange : World {
    ShootingRange() {
        RegisterToolkit();
        RegisterCombat();
        Content::Open({});
        Content::Put("Arrows.json", R"({"UniqueKey": {"uniqueId": 1}})");
        Content::Put("Splinters.json", R"({"UniqueKey": {"uniqueId": 2}})");
        Content::Put("Bullet.json", R"({"EzPoolObject": {}, "RPGCollider": {"collisionRadius": 0.1}, 
            "RPGBullet": {"Collider": "@", "CollideWith": "Enemy", "ezPoolObject": "@"}})");
        Content::Put("Explosion.json", R"({"EzPoolObject": {}, "RPGCollider": {}, "Hitbox": {"CollideWith": "Enemy"},
            "ExplodeAreaEntity": {"RpgCollider": "@", "Hitbox": "@"}})");
        // An @ alone names a component on the same object, while @Arrows names one on the child of
        // that name. The splinters carry half the damage, 8 * 0.5 = 4, and spread over 180
        // degrees.
        Content::Put("Range.json", R"({
            "HittableTargetManager": {}, "HitboxJobHandler": {}, "BulletJobHandler": {"PoolInfoList": {"Arrows": "@Arrows", "Splinters": "@Splinters"}},
            "StatusPoolManager": {"bombExplosion": "@Explosions"},
            "RPGBulletShooter": {"BulletKey": "Arrows", "HitData": {"damage": 8}},
            "RPGBulletSplitterOnCollision": {"bulletShooter": "@", "BulletKey": "Splinters", "splitChance": 100,
                "bulletCount": 3, "firstToLastAngle": 180, "damageMultiplier": 0.5},
            "children": [
                {"name": "Arrows", "EzPool": {"poolObject": ["Bullet"]}}, {"name": "Splinters", "EzPool": {"poolObject": ["Bullet"], "maxObjectCount": 4}},
                {"name": "Explosions", "EzPool": {"poolObject": ["Explosion"]}}]})");
        Content::Put("Target.json",
                     R"({"RPGCollider": {}, "HittableTarget": {"Collider": "@", "Type": "Enemy", "maxHealth": 100}})");
        range = Content::Get<TemplateFile>("Range")->Make(Root());
    }
    HittableTarget& PutTarget(Vector place) {
        return *Content::Get<TemplateFile>("Target")->Make(Root(), &place).Get<HittableTarget>();
    }
    Ref<SceneObject> range;
};

TEST_CASE("bullets come from their pool, burst into a fan where they hit, and go back") {
    ShootingRange world;
    auto& shooter = *world.range->Get<RPGBulletShooter>();
    HittableTarget &struck = world.PutTarget({0, 3}), &above = world.PutTarget({0, 6}),
                   &left = world.PutTarget({-3, 3}), &beyond = world.PutTarget({0, 9});
    shooter.AssignTarget(&struck);
    shooter.SetBulletTravelSpeed(100);
    shooter.Attack();
    CHECK(BulletJobHandler::GetBulletsList().size() == 1);
    CHECK(BulletJobHandler::GetBulletsList()[0]->TravelSpeed == 10);
    world.Run(2, 0.02f);
    CHECK(struck.HealthRemaining() == 92);  // its splinters leave it alone
    // One splinter takes 4 from this target and ends there, which keeps the one at (0, 9) whole.
    CHECK(above.HealthRemaining() == 96);
    CHECK(left.HealthRemaining() == 100);  // the fan opens towards places around the target
    CHECK(beyond.HealthRemaining() == 100);
    world.Run(5, 0.02f);
    CHECK(BulletJobHandler::GetBulletsList().empty());
    // Bullets that are back are children of their pool: one arrow and three splinters were enough,
    // and the limit of 4 wasn't reached.
    CHECK(world.range->FindChild("Arrows")->Children().size() == 1);
    CHECK(world.range->FindChild("Splinters")->Children().size() == 3);
}

TEST_CASE("a kind of bullets without a pool is reported") {
    ShootingRange world;
    // Keys 1 and 2 have pools in PoolInfoList and 3 has none. GetBullet() then logs and gives
    // nothing, so callers must be ready for that.
    Content::Put("Stones.json", R"({"UniqueKey": {"uniqueId": 3}})");
    Log::Capture log;
    CHECK(!BulletJobHandler::GetBullet(*Content::Get<UniqueKey>("Stones")));
    CHECK(log.Has("there is no pool for the bullets of Stones"));
}

TEST_CASE("an explosion from the pool hits its circle, and tells only who lit it last") {
    ShootingRange world;
    HittableTarget &near = world.PutTarget({5, 0}), &far = world.PutTarget({8, 0});
    std::string told;
    ExplodeAreaEntity& explosion = *StatusPoolManager::GetBombExplosionEntity(nullptr, {5, 0});
    // The far target's centre is 3 away, beyond the radius of 2.2, so it is its own collider that
    // reaches into the circle.
    explosion.Explode({.damage = 10}, {&explosion, [&](HittableTarget&) { told += "first "; }}, 2.2f);
    world.Frame(0.01f);
    // The same explosion is lit again with a new listener and a smaller circle: only the near
    // target loses another 10, and the first listener must not hear of it.
    explosion.Explode({.damage = 10}, {&explosion, [&](HittableTarget&) { told += "second "; }}, 0.5f);
    world.Frame(0.01f);
    CHECK(near.HealthRemaining() == 80);
    CHECK(far.HealthRemaining() == 90);
    CHECK(told == "first first second ");
}
