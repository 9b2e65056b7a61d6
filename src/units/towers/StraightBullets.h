#pragma once
#include "units/BulletBase.h"

// Projectiles that a tween moves along a straight line, for a template to use. The shipped towers fire simulated
// bullets instead.
class StraightBullet : public BulletBase {
public:
    static void Describe(Description& bullet);

protected:
    static constexpr float Reach = 20;        // units, of those that have no place to stop at
    Tween& FlyTo(Vector place, float speed);  // and back to its pool, unless it is told what else
    void OnReturn() override { _flight.Kill(); }

    Ref<ParticleEffect> trailEffect, hitEffect;

private:
    Tween _flight;
};

// Bursts where it was aimed.
class ElectricBullet : public StraightBullet {
public:
    void Shoot(Vector targetPoint, float speed);
    Event<ElectricBullet&> OnHit;
};

// Flies through the place where its enemy stood.
class MolotovBullet : public StraightBullet {
public:
    void Shoot(EnemyEntity& enemy);
    void Shoot(Vector targetPoint, float speed);
};

// Turns its point to its way.
class ThrownBlade : public StraightBullet {
public:
    void Move(Vector direction, float speed);
};
class Kunai : public ThrownBlade {};
class Katana : public ThrownBlade {};
