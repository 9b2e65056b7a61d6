#pragma once
#include "combat/bosses/BossBehavior.h"

class EzPool;

// The boss hovers about his stopping place in a wreath of ice shards and throws them one by one: at the wall, and at a
// tower, which freezes.
class FrostBossBehavior : public BossBehavior {
public:
    static void Describe(Description& frost);

private:
    void OnInitialize() override;
    void OnReadyToAttack() override;
    void OnDeath() override;
    Routine KeepShooting();
    Routine Wander();
    Routine MoveToRandomPosition(Vector home) const;
    void OnShootTimerFinished();
    SceneObject& LowestIceShard();  // no longer available
    void ResetIceShards();
    void ShootBaseDamager(Vector from);
    void ShootUnitFreezer(Vector from);

    std::vector<Ref<SceneObject>> iceShards;
    Ref<EzPool> baseDamageBulletPool, unitFreezeBulletPool;  // without the second all go at the wall
    Vector movementScatter{2, 2};                            // how far from his stopping place
    float freezeDuration = 3, shootInterval = 3;             // seconds
    Ref<class Signal> _shootSfx, _freezeSfx;

    std::vector<Ref<SceneObject>> availableIceShards;
    bool shootBase = true;  // the next one goes at the wall
    Routine _wandering;
};
