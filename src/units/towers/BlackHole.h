#pragma once
#include "combat/enemies/StatusEffects.h"
#include "toolkit/Signal.h"
#include "units/towers/Shooters.h"

// Where its bullets hit, a portal opens.
class UnitEntityBlackHole : public ShooterUnit {
public:
    static void Describe(Description& unit);

    HitData ChargeFor(const EnemyEntity& enemy, HitData hit) const;  // what its abilities make of a portal's hit
    void AddEnemy(EnemyEntity& enemy);                               // it has come out of one
    bool ContainsInEnemyList(const EnemyEntity& enemy) const;

    bool AllowRepeatingCritical = false;  // a second trip counts as a critical hit
    bool AllowStatusExtraDamage = false;
    ::StatusEffects StatusEffects = ::StatusEffects::None;  // any of these earns the multiplier
    float StatusEffectDamageMultiplier = 1;

private:
    void OnEnemyHit(RPGBullet& bullet, EnemyEntity& enemy) override;
    void RemoveEnemy(EnemyEntity& enemy);

    Ref<EzPool> _portalPool;
    std::vector<Ref<EnemyEntity>> AllEnemiesThatWentIntoBlackHole;  // and still live
};

// Swallows the ordinary enemies around it, hits each of them, and drops them at the top of the field.
class BlackHolePortal : public Component {
public:
    static void Describe(Description& portal);
    void SuckInEnemies(class UnitEntityBlackHole& tower, const HitData& hit);

private:
    void OnWake() override;
    void OnHitboxHitSuccess(HittableTarget& target);
    Tween Open();
    Tween Close(float delay);
    void Pull();
    void Swallow(EnemyEntity& enemy);
    void Throw();
    void Drop(EnemyEntity& enemy);

    Ref<class UnitEntityBlackHole> UnitEntityBlackHole;  // may be sold meanwhile
    Ref<SceneObject> _portalVFX;
    Ref<Hitbox> _hitBox;
    Ref<Signal> _openSFX;
    float _exitHeight = 11.5f, _exitHalfWidth = 3;
    HitData _hit;
    std::vector<Ref<EnemyEntity>> _enemyEntities;  // caught
};
