#pragma once
#include "toolkit/Signal.h"
#include "units/BulletBase.h"
#include "units/UnitBase.h"

// A thorny fruit that flies through everybody, bounces off the field's edges so many times, and then splats.
class Durian : public BulletBase {
public:
    static void Describe(Description& durian);
    void Shoot(Vector targetPosition);
    void ShootSmaller(Vector velocity, const Durian& whole);  // with half its bounces
    void StartBurning(float damage);
    Vector LastVelocity() const { return lastVelocity; }  // after its last bounce

    bool isSmaller = false;
    bool ExplosionActive = false;              // it will explode instead of splitting
    Event<Durian&> OnDurianMoveCompleteEvent;  // of a whole one

private:
    void OnWake() override;
    void OnFixedStep() override;
    void OnReturn() override { OnDurianMoveCompleteEvent.RemoveAll(); }
    void OnRPGTriggerEnter(HittableTarget& target) override { HitInPassing(target, 1); }
    void Fly(Vector velocity);
    Vector GetVelocity(Vector inward) const;
    void MoveComplete();

    float speed = 7;                // units a second
    int maxHitCount = 5;            // bounces
    Ref<SceneObject> visualHolder;  // with its trigger
    Ref<ParticleEffect> particle;
    Ref<Signal> _bounceSFX, _splatSFX;
    int hitCount = 0;
    Vector _velocity, lastVelocity;
};

// Throws them towards the far corners of the field. It needs no target.
class UnitEntityDurian : public UnitBase {
public:
    static void Describe(Description& unit);

    Durian* GetDurianPoolObject(Vector spawnPosition, float scale, bool isSmaller);
    Event<Durian&> OnDurianMoveStartEvent, OnDurianMoveCompleteEvent;  // of whole ones

private:
    void OnReadyFill() override;
    Vector GetTargetPoint() const;
    void OnDurianMoveComplete(Durian& durian) { OnDurianMoveCompleteEvent.Raise(durian); }

    Ref<EzPool> _DurianPool, _smallerDurianPool;
    Ref<SceneObject> _spawnPoint;
    Vector targetArea{8, 6};  // it aims at the outer and upper half of that
    float targetPosY = 8;
};
