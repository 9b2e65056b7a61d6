#pragma once
#include "units/towers/Shooters.h"

// Its bullets freeze whoever isn't frozen yet, with an extra hit. It follows each of them until it thaws.
class UnitEntityFreeze : public ShooterUnit {
public:
    static void Describe(Description& unit);

    float IceDuration() const;  // seconds
    Event<bool, EnemyEntity&> OnFrozenStateChangeEvent;

private:
    void OnBulletSpawned(RPGBullet& bullet) override;
    void OnEnemyHit(RPGBullet& bullet, EnemyEntity& enemy) override;
    void OnEnemyFrozenStateChange(bool isFrozen, EnemyEntity& enemy);

    std::vector<float> _freezeDurationMultiplier;   // by merge level
    float _shortestFreeze = 1, _longestFreeze = 6;  // seconds, before skills
};
