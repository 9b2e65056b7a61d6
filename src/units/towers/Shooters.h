#pragma once
#include "units/BulletBase.h"
#include "units/UnitBase.h"

class PlacableItemRPGCombatant;
class RPGBulletShooter;
class RPGCollider;

// Towers that fire bullets at one enemy. How many, and how fast, their PlacableItemRPGCombatant says.
class ShooterUnit : public UnitBase {
public:
    static void Describe(Description& unit);
    void IncreaseKnockBack(float increasePercentage) override;
    const std::vector<Ref<RPGBulletShooter>>& Shooters() const { return shooters; }

protected:
    void OnWake() override;
    void OnReadyFill() override;
    virtual void Aim() {}  // the target is known
    virtual void OnBulletSpawned(RPGBullet&) {}
    virtual void OnEnemyHit(RPGBullet&, EnemyEntity&) {}  // a living one, before the bullet's own hit arrives

    std::vector<Ref<RPGBulletShooter>> shooters;

private:
    void OnBulletCollided(RPGBullet& bullet, HittableTarget& target);
    Ref<class RPGBulletSplitterOnCollision> bulletSplitter;  // if split bullets do all that whole ones do
};

class UnitEntityTurret : public ShooterUnit {
public:
    void IncreaseBulletSpeed(float increasePercentage) override;
};

class UnitEntityBurstShoot : public ShooterUnit {};
class UnitEntityKunai : public ShooterUnit {};   // its knives go through some enemies
class UnitEntityKatana : public ShooterUnit {};  // and so do its wide cuts

// Fires a fan of bullets, or, once it has learned that, now and then a great one instead.
class UnitEntityMultiShoot : public ShooterUnit {
public:
    static void Describe(Description& unit);
    bool HasMegaBullet = false;
    float MegaBulletChance = 0;  // percent
    float MegaBulletDamage = 0;  // to everybody near the enemy that it hits

private:
    void Aim() override;
    void ShootMegaBullet();

    Ref<SceneObject> spawnPointsRoot;            // turned towards the target
    Ref<PlacableItemRPGCombatant> rpgCombatant;  // its volley; switched off while a great bullet flies instead
    Template<class MegaBullet> MegaBulletPrefab;
};

// Hits one enemy hard and bursts there.
class MegaBullet : public BulletBase {
public:
    static void Describe(Description& bullet);
    void ShootBullet(Vector startPosition, const EnemyEntity& enemyEntity);
    float AOEDamage = 0;

private:
    void OnWake() override;
    void OnRPGBulletCollided(RPGBullet& bullet, HittableTarget& target) override;
    void Explode();

    Ref<SceneObject> _visual;  // gone once it has burst
    Ref<RPGCollider> _aoeCollider;
    Ref<ParticleEffect> bulletVfx, explosionVfx;
    Ref<HittableTarget> _directHitTarget;
    bool isExploded = false;
};
