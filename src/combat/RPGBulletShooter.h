#pragma once
#include "combat/Attacker.h"
#include "combat/RPGBullet.h"
#include "toolkit/Chance.h"

class UniqueKey;

// Attacks with bullets from a pool.
class RPGBulletShooter : public Attacker {
public:
    static void Describe(Description& shooter);
    void Attack() override;        // its target
    void Attack(Vector position);  // a place; the bullet keeps the side at which it was aimed
    void SetBulletTravelSpeed(float increasePercentage) { _bulletSpeedIncrease = increasePercentage; }
    void SetKnockBack(float increasePercentage) { _knockBackIncrease = increasePercentage; }
    float GetBulletSpeed(float currentSpeed) const { return currentSpeed * (1 + _bulletSpeedIncrease / 100); }
    float GetKnockBack(float currentKnockBack) const { return currentKnockBack * (1 + _knockBackIncrease / 100); }

    Event<RPGBullet&> BulletSpawned;
    Event<RPGBullet&, HittableTarget&> BulletCollided;
    Ref<UniqueKey> BulletKey;
    int Penetation = 0, Ricochet = 0;  // of each bullet

private:
    RPGBullet* MakeBullet();
    void OnCollided(RPGBullet& bullet, HittableTarget& target);
    float _bulletSpeedIncrease = 0, _knockBackIncrease = 0;  // percent
};

// Lets a shooter's bullets burst into a fan of smaller ones where they hit.
class RPGBulletSplitterOnCollision : public Component {
public:
    static void Describe(Description& splitter);

    Event<RPGBullet&> SplitBulletSpawned;  // once for each new one, with the one that split
    Event<RPGBullet&, HittableTarget&> SplitBulletCollided;
    Chance splitChance{0};

private:
    void OnWake() override;
    void OnBulletCollided(RPGBullet& bullet, HittableTarget& target);
    void OnSplitBulletCollided(RPGBullet& bullet, HittableTarget& target) { SplitBulletCollided.Raise(bullet, target); }

    Ref<RPGBulletShooter> bulletShooter;
    Ref<UniqueKey> BulletKey;
    int bulletCount = 2;
    Vector splitDirection{0, 1, 0}, splitRotationAxis{0, 0, -1};
    float firstToLastAngle = 60;  // degrees
    float damageMultiplier = 1, bulletScale = 0.7f;
    int penetation = 0, ricochet = 0;
};
