#pragma once
#include "toolkit/KTimer.h"

class EnemyEntity;

// What an enemy does once it stands at its stop line.
class EnemyAttackSystemBase : public Component {
public:
    static void Describe(Description& system);
    virtual void Attack() = 0;                       // on arrival, and each time its timer ends
    virtual void OnDeath(EnemyEntity&) {}
    virtual void OnFrozenStateChanged(bool, EnemyEntity&) {}

    void Initialize() { CurrentDamage = Damage; }
    void Initialize(float attackValue) { CurrentDamage = attackValue; }
    void ResetAttackTimer() { attackTimer.Stop(false); }

    float AttackDistance = 0;                        // of its stop line above the target line
    float AttackDelay = 1;                           // seconds
    float Damage = 1, CurrentDamage = 1;             // of the template, and in this life

protected:
    void OnWake() override;
    void OnStart() override;
    bool TryAttack();                                // whether it strikes now; begins the next wait in any case
    void StrikeWall(Vector place, bool isInverted);  // the inverted heal it

    Ref<EnemyEntity> _enemyEntity;
    KTimer attackTimer{*this};
};
