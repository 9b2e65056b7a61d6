#include "units/towers/Shooters.h"
#include "combat/BulletJobHandler.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/RPGBulletShooter.h"
#include "combat/RPGCollider.h"
#include "combat/RPGPhysics.h"
#include "combat/enemies/EnemyEntity.h"
#include "toolkit/Chance.h"
#include "units/PlacableItemRPGCombatant.h"

void ShooterUnit::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Fields<&ShooterUnit::shooters, &ShooterUnit::bulletSplitter>();
}
void ShooterUnit::OnWake() {
    UnitBase::OnWake();
    for (RPGBulletShooter& shooter : Living(shooters)) {
        shooter.BulletSpawned.Add<&ShooterUnit::OnBulletSpawned>(this);
        shooter.BulletCollided.Add<&ShooterUnit::OnBulletCollided>(this);
    }
    if (bulletSplitter) bulletSplitter->SplitBulletCollided.Add<&ShooterUnit::OnBulletCollided>(this);
}
void ShooterUnit::OnBulletCollided(RPGBullet& bullet, HittableTarget& target) {
    if (target.EnemyEntity && !target.EnemyEntity->IsDead) OnEnemyHit(bullet, *target.EnemyEntity);
}
void ShooterUnit::OnReadyFill() {
    if (!FindTarget()) return;
    Aim();
    OnActivate(nullptr);
}
void ShooterUnit::IncreaseKnockBack(float increasePercentage) {
    for (RPGBulletShooter& shooter : Living(shooters)) shooter.SetKnockBack(increasePercentage);
}
void UnitEntityTurret::IncreaseBulletSpeed(float increasePercentage) {
    for (RPGBulletShooter& shooter : Living(shooters)) shooter.SetBulletTravelSpeed(increasePercentage);
}

void UnitEntityMultiShoot::Describe(Description& unit) {
    ShooterUnit::Describe(unit);
    unit.Fields<&UnitEntityMultiShoot::spawnPointsRoot, &UnitEntityMultiShoot::rpgCombatant,
                &UnitEntityMultiShoot::MegaBulletPrefab>();
}
void UnitEntityMultiShoot::Aim() {
    const Vector way = TargettedEnemy->WorldPosition() - spawnPointsRoot->WorldPosition();
    spawnPointsRoot->SetWorldRotation(Rotation::AboutZ(EZMath::Heading(way) - 90));
    const bool isMega = HasMegaBullet && (MegaBulletChance >= 100 || Chance::IsSuccess(MegaBulletChance));
    rpgCombatant->Object().SetActive(!isMega);
    if (isMega) ShootMegaBullet();
}
void UnitEntityMultiShoot::ShootMegaBullet() {
    MegaBullet& bullet =
        MegaBulletPrefab.MakeAt(spawnPointsRoot->WorldPosition(), BulletJobHandler::Instance()->Object());
    bullet.AOEDamage = MegaBulletDamage;
    bullet.rpgBullet->HitData = bullet.hitbox->HitData = {.damage = 3 * Damage(), .damagerUnit = UnitCommon};
    bullet.ShootBullet(spawnPointsRoot->WorldPosition(), *TargettedEnemy);
}

void MegaBullet::Describe(Description& bullet) {
    BulletBase::Describe(bullet);
    bullet.Fields<&MegaBullet::_visual, &MegaBullet::_aoeCollider, &MegaBullet::bulletVfx, &MegaBullet::explosionVfx>();
}
void MegaBullet::OnWake() {
    BulletBase::OnWake();
    rpgBullet->OnDied.Add<&MegaBullet::Explode>(this);
}
void MegaBullet::ShootBullet(Vector startPosition, const EnemyEntity& enemyEntity) {
    if (bulletVfx) bulletVfx->Play();
    rpgBullet->StartJourney(startPosition, enemyEntity.WorldPosition());
}

void MegaBullet::OnRPGBulletCollided(RPGBullet&, HittableTarget& target) {
    _directHitTarget = target;
    HitInPassing(target, 1);
    Explode();
}

// One that hit nobody on its way bursts too, but only its hitbox does harm then.
void MegaBullet::Explode() {
    if (std::exchange(isExploded, true)) return;
    if (_directHitTarget) {
        const auto touched = RPGPhysics::GetOverlappingEnemies(*_aoeCollider);
        for (HittableTarget& target : Living(touched))
            if (_directHitTarget != &target)
                target.ReceiveHit(
                    {IsCritical() ? DamageType::Critical : DamageType::Default, AOEDamage, 1, UnitCommon});
    }
    hitbox->SendHit();
    _visual->SetActive(false);
    if (bulletVfx) bulletVfx->Stop();
    if (explosionVfx) explosionVfx->Play();
    DestroyAfter(Object(), 3);
}
