#include "units/towers/Molotov.h"
#include "combat/RPGBullet.h"
#include "combat/enemies/EnemyBulletAbsorber.h"
#include "combat/enemies/EnemyEntity.h"
#include "units/UnitCommon.h"
#include "units/towers/FireEntity.h"

void UnitEntityMolotov::OnBulletSpawned(RPGBullet& bullet) {
    bullet.HitData = {.knockBack = 1, .damagerUnit = UnitCommon};
}

void UnitEntityMolotov::OnEnemyHit(RPGBullet& bullet, EnemyEntity& enemy) {
    auto* absorber = enemy.Get<EnemyBulletAbsorber>();
    if (absorber && absorber->TryAbsorbHit(bullet.HitData)) return;
    FireEntity::Ignite(enemy, Damage(), FireEntity::UsualDuration, UnitCommon);
}
