#pragma once
#include "toolkit/KTimer.h"
#include "units/BulletBase.h"

// One fire on one enemy: it rides on it and hits it tick by tick, until it is over or the enemy is. Fires add up.
class FireEntity : public BulletBase {
public:
    static void Describe(Description& fire);
    static constexpr float UsualDuration = 3;  // seconds

    // Takes one from its pool and starts it. Its hits name that unit, if any.
    static void Ignite(EnemyEntity& enemy, float totalDamage, float duration = UsualDuration,
                       class UnitCommon* unit = nullptr);
    void StartBurning(EnemyEntity& enemyEntity, float totalDamage, float duration);
    void Kill() { ReturnToPool(); }

private:
    void OnWake() override;
    void OnReturn() override;
    void SendDamage();

    Ref<ParticleEffect> fireVfx;
    float damagePerTick = 0.2f;  // a share of the total damage, however many ticks there are
    float PerTickTime = 0.45f;   // seconds
    Ref<EnemyEntity> _target;
    int _ticksLeft = 0;
    KTimer _timer{*this};
};
