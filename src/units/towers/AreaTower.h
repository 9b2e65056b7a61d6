#pragma once
#include "toolkit/Callback.h"
#include "toolkit/KTimer.h"
#include "toolkit/Signal.h"
#include "units/UnitBase.h"
#include "units/towers/LobbedBullet.h"

// An area stands this far above the place where its shot came down; its template draws it lower again.
constexpr Vector AreaOffset{0, 1.325f};

// A bottle or a blob that does no harm itself: its tower leaves something where it breaks.
class AreaBullet : public LobbedBullet {
public:
    static void Describe(Description& bullet);
    void Shoot(EnemyEntity& enemyEntity, float duration);
    Callback<Vector> ReachedEnd;  // not of one that was swallowed

private:
    void OnLand() override { ReachEnd(); }
    void ReachEnd();
    Ref<Signal> _breakSFX;
};
class PoisonBullet : public AreaBullet {};
class GlueBullet : public AreaBullet {};

// Lobs such a thing onto the place where its target stands.
class AreaTower : public UnitBase {
public:
    static void Describe(Description& unit);

protected:
    virtual void OnBulletReachedEnd(Vector place) = 0;

private:
    void OnReadyFill() override;

    float bulletReachDuration = 2;  // seconds
    Ref<EzPool> bulletPool;
    Ref<SceneObject> spawnPoint;
    Ref<ParticleEffect> muzzleVfx;
};

// What a tower's abilities make of the clouds or fires that it leaves.
struct TickingAreaSettings {
    static void Describe(Description& settings);
    bool IsScaleUpAvailable() const;  // draws anew at each call

    float DirectHitDamagePercent = 100;  // of the tower's damage
    bool isScaleUpSkillAvailable = false;
    float scaleUpChance = 0;  // percent, of one twice as large
};

// Hits all who stand in it as it appears, and then again and again with a share of that, until its time is over.
class TickingArea : public BulletBase {
public:
    static void Describe(Description& area);
    void StartPoison(const TickingAreaSettings& settings);

protected:
    void OnWake() override;
    virtual void OnAppear() {}
    virtual void OnFade() {}

    float PerTickTime = 0.45f;  // seconds

private:
    void ApplyDirectHitDamage(float damage);
    void SendDamage();
    void Kill();

    float totalDuration = 3;     // seconds
    float DamagePerTick = 0.2f;  // a share of its damage
    Ref<Hitbox> directHitHitbox;
    Ref<ParticleEffect> poisonVfx, endVfx;
    int _ticksLeft = 0;
    KTimer _timer{*this};
};
