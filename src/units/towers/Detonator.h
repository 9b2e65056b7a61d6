#pragma once
#include "toolkit/Callback.h"
#include "units/towers/Shooters.h"

// Marks those it hits to explode when they fall. With its abilities the burning and the stunned go off at once, and
// set off one another.
class UnitEntityDetonator : public ShooterUnit {
public:
    static void Describe(Description& unit);

    float ExplodeRadius = 2;
    bool ExplodeBurningEnemies = false, ExplodedStunnedEnemies = false, ShatterFrozenEnemies = false;

private:
    void OnReadyFill() override;
    void OnEnemyHit(RPGBullet& bullet, EnemyEntity& enemy) override;
    void OnExplodeHit(HittableTarget& target);
    Callback<HittableTarget&> ExplodeHitHandler();
    int ReasonsToGoOff(const EnemyEntity& enemy) const;
    void FollowChain();
    void SetOff(EnemyEntity& enemy, int times);
    void Finish(EnemyEntity& enemy) const;

    std::vector<Ref<EnemyEntity>> _chain;  // who has gone off in the one that runs, once for each time
    long long _lastChainFrame = 0;
};
