#pragma once
#include "combat/RPGBullet.h"
#include "toolkit/EzPool.h"

// Moves all bullets of the scene and lets them hit, and keeps the pools they come from.
class BulletJobHandler : public SingletonNonpersistent<BulletJobHandler> {
public:
    static void Describe(Description& handler);
    static void Register(RPGBullet& bullet);
    static RPGBullet* GetBullet(const UniqueKey& uniqueKey);    // still resting; none when the pool is at its limit
    static const std::vector<Ref<RPGBullet>>& GetBulletsList() { return Instance()->_bullets; }

    Ref<EzPool> EnemyBulletPool, ArcaneEnemyBulletPool;

private:
    void OnFixedStep() override;

    UniqueKeyDictionary<Ref<EzPool>> PoolInfoList;
    std::vector<Ref<RPGBullet>> _bullets;
};
