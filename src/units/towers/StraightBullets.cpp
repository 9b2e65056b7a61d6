#include "units/towers/StraightBullets.h"
#include "combat/enemies/EnemyEntity.h"
#include "toolkit/EZMath.h"

void StraightBullet::Describe(Description& bullet) {
    BulletBase::Describe(bullet);
    bullet.Fields<&StraightBullet::trailEffect, &StraightBullet::hitEffect>();
}

Tween& StraightBullet::FlyTo(Vector place, float speed) {
    if (trailEffect) trailEffect->Restart();
    _flight.Kill();
    _flight = Tween::MoveAtSpeed(Object(), place, speed);
    return _flight.Then(this, [this] { ReturnToPool(); });
}

void ElectricBullet::Shoot(Vector targetPoint, float speed) {
    FlyTo(targetPoint, speed).Then(this, [this] {
        if (hitEffect) hitEffect->Play();
        OnHit.Raise(*this);
        ReturnToPoolAfter(1);
    });
}

void MolotovBullet::Shoot(EnemyEntity& enemy) {
    AssignTarget(enemy);
    Shoot(enemy.WorldPosition(), 15);
}
void MolotovBullet::Shoot(Vector targetPoint, float speed) {
    FlyTo(WorldPosition() + (targetPoint - WorldPosition()).Normalized() * Reach, speed);
}

void ThrownBlade::Move(Vector direction, float speed) {
    Tween::Turn(Object(), EZMath::Heading(direction), 0.1f);
    FlyTo(direction * Reach, speed);
}
