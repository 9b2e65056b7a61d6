#include "units/towers/IceShatterEntity.h"
#include "combat/BulletJobHandler.h"
#include "combat/enemies/EnemyEntity.h"

void IceShatterEntity::Describe(Description& shatter) {
    shatter.Required<&IceShatterEntity::iceShatterBulletKey>();
    shatter.Fields<&IceShatterEntity::Damage, &IceShatterEntity::KnockBack, &IceShatterEntity::PiecesCount>();
}

void IceShatterEntity::ShootShards(const UniqueKey& bulletKey, Vector place, int count, const HitData& hit) {
    for (int i = 0; i < count; ++i) {
        RPGBullet* shard = BulletJobHandler::GetBullet(bulletKey);
        if (!shard) return;
        shard->Object().scale = {1, 1, 1};
        shard->HasInfinitePenetration = true;
        shard->HitData = hit;
        shard->StartJourney(place, place + Turned({1}, 360.f * static_cast<float>(i) / static_cast<float>(count)));
    }
}

void IceShatterEntity::Shatter(const EnemyEntity& enemy) {
    ShootShards(*iceShatterBulletKey, enemy.WorldPosition(), PiecesCount,
                {.damage = Damage, .knockBack = KnockBack, .damagerUnit = DamagerUnit});
    Damage = _usualHit.damage;
    KnockBack = _usualHit.knockBack;
    DamagerUnit = nullptr;
    Get<EzPoolObject>()->ReturnToPool();
}
