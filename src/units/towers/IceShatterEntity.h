#pragma once
#include "combat/HitData.h"
#include "scene/SceneObject.h"

class UniqueKey;

// Ice that bursts off a frozen enemy: shards fly to all sides, through everybody on their way.
class IceShatterEntity : public Component {
public:
    static void Describe(Description& shatter);
    static void ShootShards(const UniqueKey& bulletKey, Vector place, int count, const HitData& hit);
    void Shatter(const class EnemyEntity& enemy);  // and goes back to its pool, as its template made it

    float Damage = 1, KnockBack = 1;  // of each shard
    int PiecesCount = 4;
    Ref<class UnitCommon> DamagerUnit;

private:
    void OnWake() override { _usualHit = {.damage = Damage, .knockBack = KnockBack}; }

    Ref<UniqueKey> iceShatterBulletKey;
    HitData _usualHit;
};
