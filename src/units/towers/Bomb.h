#pragma once
#include "toolkit/Signal.h"
#include "tween/Curve.h"
#include "tween/Tween.h"
#include "units/BulletBase.h"
#include "units/UnitBase.h"

// Lobs bombs onto the place where its target stands.
class UnitEntityBomb : public UnitBase {
public:
    static void Describe(Description& unit);
    static constexpr int HeroId = 2;

private:
    void OnReadyFill() override;
    Ref<class EzPool> _bulletPool;
    Ref<SceneObject> _spawnPoint;
    Ref<ParticleEffect> _muzzleVfx;
};

class Bomb : public BulletBase {
public:
    static void Describe(Description& bomb);
    void Shoot(Vector targetPoint);
    void ReturnToPool() override;
    void SetTrailColor() override;

private:
    void Fly(Vector baseScale, float progress);
    void Explode();

    float jumpDuration = 1.5f;
    Ref<SceneObject> _bombVisual;
    Ref<ParticleEffect> _trailEffect, _hitEffect;
    KeyedCurve _bombScaleCurve;  // its size on the way
    Ref<SpriteRenderer> glow;
    Ref<Signal> _explosionSFX;
    Ref<class RPGCollider> _collider;
    Tween jumpTween;
};
