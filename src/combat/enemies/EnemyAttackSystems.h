#pragma once
#include "combat/enemies/EnemyAttackSystemBase.h"

class ParticleEffect;

// Never attacks.
class EnemyAttackSystemDummy : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system) { EnemyAttackSystemBase::Describe(system); }
    void Attack() override {}
};

// Strikes the wall with its hands.
class EnemyShortRangeAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override;

private:
    Ref<ParticleEffect> _attackVfx;
};

// Shoots at the wall.
class EnemyLongRangeAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override;

private:
    Ref<SceneObject> _bulletSpawnPoint;
};

// Blows itself up at the wall.
class EnemySuicideAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system) { EnemyAttackSystemBase::Describe(system); }
    void Attack() override;
};

// Shoots bolts at the wall, which may also weaken what stands on a cell of the board.
class EnemyArcaneMageAttackSystem : public EnemyAttackSystemBase {
public:
    static void Describe(Description& system);
    void Attack() override;

private:
    void OnEnable() override { _debuffAppliedCount = 0; }
    void OnDisable() override;
    void DebuffCell();

    Ref<SceneObject> _bulletSpawnPoint;
    float _attackAnimLockDuration = 0.9f;  // real seconds
    float _debuffDamageMultiplier = 0.5f;
    float _debuffTriggerChance = 100;  // percent
    int _debuffDuration = 1;           // waves
    int _debuffApplyLimit = 2;         // in each life; 0: none
    int _debuffAppliedCount = 0;
};
