#pragma once
#include "toolkit/Signal.h"
#include "units/UnitBase.h"
#include "units/towers/LobbedBullet.h"

// Lobs bombs onto the place where its target stands.
class UnitEntityBomb : public UnitBase {
public:
    static constexpr int HeroId = 2;  // its skills widen whatever is thrown like a bomb
    static void Describe(Description& unit);

private:
    void OnReadyFill() override;
    Ref<EzPool> _bulletPool;
    Ref<SceneObject> _spawnPoint;
    Ref<ParticleEffect> _muzzleVfx;
};

// The same with tomatoes.
class UnitEntityRottenTomato : public UnitEntityBomb {};

class Bomb : public LobbedBullet {
public:
    static void Describe(Description& bomb);
    void Shoot(Vector targetPoint);
    void SetTrailColor() override;

private:
    void OnLand() override { Explode(); }
    void OnReturn() override;
    void Explode();

    Ref<SpriteRenderer> glow;
    Ref<Signal> _explosionSFX;
};

// Takes its damage off the attack of all whom it hits, down to half.
class TomatoBomb : public Bomb {
public:
    static bool IsWeakened(const EnemyEntity& enemy);  // as far as it goes

private:
    void OnHitboxHitSuccess(HittableTarget& target) override;
};
