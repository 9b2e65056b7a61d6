#pragma once
#include "units/towers/Shooters.h"

// Whoever its bullets hit mends the wall for a while, instead of breaking it.
class UnitEntityInverter : public ShooterUnit {
public:
    static void Describe(Description& unit);

    float InvertDuration = 5;                   // seconds
    Event<EnemyEntity&> OnInvertCompleteEvent;  // for those who listened when it began

private:
    void OnEnemyHit(RPGBullet& bullet, EnemyEntity& enemy) override;
};
