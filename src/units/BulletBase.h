#pragma once
#include "combat/HitData.h"
#include "render/Renderer.h"

class EnemyEntity;
class EzPoolObject;
class HittableTarget;

// What a tower throws, lobs or leaves behind. It hits by an area, a simulated bullet or a trigger of the combat core,
// and tells the tower whom. It comes from a pool and goes back there.
class BulletBase : public Component {
public:
    static void Describe(Description& bullet);

    // Switched on at that place, upright and of its own size. The unit may be gone.
    void Prepare(class UnitCommon* unit, float damage, Vector place);
    void SetSize(float size) { Object().scale = {size, size, size}; }
    // Whose skills decide on critical hits, and whose colour the trail has.
    void InItSourceUnit(class UnitCommon& unitCommon);
    virtual void SetTrailColor();
    void ShowTrail() { SetTrail(true); }
    void HideTrail() { SetTrail(false); }
    void AssignTarget(EnemyEntity& enemyEntity);
    bool IsCritical() const;  // draws anew at each call
    float CriticalDamage() const;
    HitData DrawHit(float knockBack) const;  // critical or not: one draw decides on its damage, too
    bool TryAbsorbTarget(HitData hit);       // the target swallows it
    bool IsBurning() const;
    void ReturnToPool();  // what it still meant to do is called off

    Event<BulletBase&, EnemyEntity*> OnHitSuccess;
    Event<BulletBase&> ReturningToPool, OnCompleteEvent;

    Ref<class Hitbox> hitbox;  // any of these three may be missing
    Ref<class RPGBullet> rpgBullet;
    Ref<class RPGTrigger> trigger;
    Ref<TrailRenderer> trailRenderer;
    Ref<class BulletStatusEffect> BulletStatusEffect;  // of those that can catch fire
    Ref<class UnitCommon> UnitCommon;                  // the one that fired
    int HeroId = 0;                                    // the kind of tower that fired it, whose skills count
    float Damage = 0;                                  // of one hit
    float ExtraCritChance = 0;                         // percent, for this flight

protected:
    void OnWake() override;
    void OnEnable() override;
    virtual void OnReturn() {}  // on its way into the pool
    virtual void OnComplete();
    virtual void OnHitboxHitSuccess(HittableTarget& target);
    virtual void OnRPGBulletCollided(RPGBullet& bullet, HittableTarget& target);
    virtual void OnRPGTriggerEnter(HittableTarget& target);

    void ReturnToPoolAfter(float realSeconds);  // once its last effect is over
    void EndWithEachWave();
    void HitInPassing(HittableTarget& target, float knockBack);  // its tower hears of it first
    static void SendAreaHit(Hitbox& area, HitData hit);          // nobody can swallow that

    Ref<class UnitCommon> sourceUnit;
    Ref<EnemyEntity> _targetEnemy;
    Ref<EzPoolObject> poolObject;

private:
    void SetTrail(bool isEmitting);
    Tween delayedReturnToPool;
};

// Critical or not by the values of the run alone, whatever the unit has learned: fire, poison, lightning.
HitData DrawRunHit(float damage, float knockBack, UnitCommon* damager);
