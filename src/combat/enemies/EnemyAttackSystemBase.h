#pragma once
#include "toolkit/KTimer.h"

class EnemyEntity;

// What an enemy does once it stands at its stop line.
class EnemyAttackSystemBase : public Component {
public:
    static void Describe(Description& system);
    virtual void Attack() = 0;  // on arrival, and each time its timer ends
    virtual void OnDeath(EnemyEntity&) {}
    virtual void OnFrozenStateChanged(bool, EnemyEntity&) {}

    void Initialize() { Initialize(Damage); }
    void Initialize(float attackValue) { CurrentDamage = FullDamage = attackValue; }
    void ResetAttackTimer() { attackTimer.Stop(false); }

    float AttackDistance = 0;             // of its stop line above the target line
    float AttackDelay = 1;                // seconds
    float Damage = 1, CurrentDamage = 1;  // of the template, and in this life
    float FullDamage = 1;                 // in this life, before anything weakened it

protected:
    void OnWake() override;
    void OnStart() override;
    bool MayStrike();  // false while it waits; the next wait begins now, whether it strikes or not
    void WindUp(float strikeDelay, float animationLockDuration, std::function<void()> strike);  // real seconds
    bool StrikeWall(Vector place, bool isInverted);  // the inverted heal it; whether it took damage
    void ShootAtWall(class EzPool* bulletPool, const SceneObject& spawnPoint, std::function<void()> onDamage = nullptr);

    Ref<EnemyEntity> _enemyEntity;  // that of its object when none is given
    KTimer attackTimer{*this};

private:
    Tween _animationLock;
};
