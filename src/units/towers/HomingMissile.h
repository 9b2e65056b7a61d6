#pragma once
#include "toolkit/Signal.h"
#include "units/BulletBase.h"
#include "units/UnitBase.h"

// Fires one missile at each of the enemies that are nearest to the wall.
class UnitEntityHomingMissile : public UnitBase {
public:
    static void Describe(Description& unit);

private:
    void OnReadyFill() override;

    int missileCount = 3;
    Ref<EzPool> bulletPool;
    Ref<SceneObject> spawnPoint;
    Ref<ParticleEffect> muzzleVfx;
};

// Steers to its enemy along a bend that fades as it closes in, and to the nearest one when that is dead.
class HomingMissile : public BulletBase {
public:
    static void Describe(Description& missile);
    void Shoot(EnemyEntity& enemy);
    float ComputeCurve(float distance) const;  // how far to the left of its enemy it aims

private:
    void OnFrame() override;
    void OnReturn() override { Follow(nullptr); }
    void ResetState();
    void Follow(EnemyEntity* enemy);
    void OnTargetDied() { _target = nullptr; }
    void TryFindNextTarget();
    Vector AimPoint() const;
    void Steer(Vector way);
    void ApplyHit();
    void TickLifetime();

    float speed = 10;         // units a second
    float turnRateDeg = 540;  // degrees a second
    float hitRadius = 0.25f;
    float maxLife = 6;  // seconds
    float initialCurve = 2, retargetExtraCurve = 0.75f;
    float curveFadeStartDist = 4, curveFadeEndDist = 1;
    Vector targetOffset{0, 0.25f};
    Ref<ParticleEffect> trailEffect, hitEffect;
    Ref<SceneObject> targetCircle, missileVisual;
    Ref<Signal> _explosionSFX;

    Ref<EnemyEntity> _target;
    bool _hasReachedTarget = false;
    Vector _velocity;
    float _lifeTimer = 0, _currentCurve = 0;
};
