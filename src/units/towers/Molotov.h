#pragma once
#include "units/towers/Shooters.h"

// Throws bottles that do no harm themselves, but set whoever they hit on fire.
class UnitEntityMolotov : public ShooterUnit {
public:
    static constexpr int HeroId = 10;  // its skills lengthen every fire, whoever lights it

private:
    void OnBulletSpawned(RPGBullet& bullet) override;
    void OnEnemyHit(RPGBullet& bullet, EnemyEntity& enemy) override;
};
