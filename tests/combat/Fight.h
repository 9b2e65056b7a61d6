#pragma once
#include "combat/AreaScanner.h"
#include "combat/AutoAttacker.h"
#include "combat/BulletJobHandler.h"
#include "combat/Hitbox.h"
#include "combat/HittableTargetManager.h"
#include "combat/MovableJobHandler.h"
#include "combat/RPGCollider.h"
#include "combat/RPGTrigger.h"
#include "combat/TargetScanner.h"

// A scene in which combat works. Whatever is put into it is a sphere of radius 0.5 at its place.
struct Fight : World {
    Fight() {
        SceneObject& handlers = Root().AddChild("handlers");
        handlers.Add<HittableTargetManager>();
        handlers.Add<MovableJobHandler>();
        handlers.Add<AutoAttackerJobHandler>();
        handlers.Add<BulletJobHandler>();
        handlers.Add<AreaScannerJobHandler>();
        handlers.Add<TargetScannerJobHandler>();
        handlers.Add<RPGTriggerJobHandler>();
        handlers.Add<HitboxJobHandler>();
    }

    template <class T> T& Put(Vector place) {  // switched off, so that it can be prepared
        SceneObject& object = Root().AddChild(std::string(TypeName<T>()));
        object.SetActive(false);
        object.position = place;
        T& thing = object.Add<T>();
        if constexpr (requires { thing.Collider; }) thing.Collider = object.Add<RPGCollider>();
        return thing;
    }
    HittableTarget& PutTarget(Vector place, float health = 100, Team team = Team::Enemy) {
        auto& target = Put<HittableTarget>(place);
        target.Type = team;
        target.SetMaxHealth(health);
        target.Object().SetActive(true);
        return target;
    }
    RPGBullet& Shoot(Vector from, Vector direction, float damage = 10, int penetration = 0, int ricochet = 0) {
        auto& bullet = Put<RPGBullet>(from);
        bullet.CollideWith = Team::Enemy;
        bullet.HitData.damage = damage;
        bullet.SetPenetration(static_cast<float>(penetration));
        bullet.SetRicochet(static_cast<float>(ricochet));
        bullet.StartJourney(direction);
        return bullet;
    }
    void Step(int times = 1) {  // one frame with one fixed step in each
        for (int i = 0; i < times; ++i) Frame(Time::FixedStep());
    }
};

// Writes down what happens, so that a test can read it in order.
struct Diary : Component {
    void Note(HittableTarget& target) { text += target.Object().name + ' '; }
    void NoteHit(const HitData& hit) {
        damage = hit.damage;
        text += Text(hit.damageType == DamageType::Critical ? "critical " : "", hit.damage, ' ');
    }
    std::string Read() { return std::exchange(text, {}); }
    std::string text;
    float damage = 0;  // of the last hit
};
