#include "units/PlacableItemRPGCombatant.h"
#include "combat/HittableTarget.h"
#include "combat/RPGBulletShooter.h"
#include "combat/enemies/EnemyEntity.h"
#include "config/tables/UnitTables.h"
#include "skills/UnitValues.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void ShooterCombatant::Describe(Description& combatant) {
    combatant.Fields<&ShooterCombatant::shooter, &ShooterCombatant::bulletSplitter, &ShooterCombatant::muzzleVfx>();
}
void PlacableItemRPGCombatant::Describe(Description& combatant) {
    combatant.Fields<&PlacableItemRPGCombatant::unitBase, &PlacableItemRPGCombatant::shooterRoot,
                     &PlacableItemRPGCombatant::pushbackMultiplier, &PlacableItemRPGCombatant::burstCount,
                     &PlacableItemRPGCombatant::burstInterval, &PlacableItemRPGCombatant::shooterCombatants>();
}

void PlacableItemRPGCombatant::OnWake() {
    unitBase->Activated.Add<&PlacableItemRPGCombatant::OnActivated>(this);
    for (const ShooterCombatant& combatant : shooterCombatants) {
        if (RPGBulletShooter* shooter = combatant.shooter) {
            shooter->BulletSpawned.Add<&PlacableItemRPGCombatant::OnBulletSpawned>(this);
            shooter->BulletCollided.Add<&PlacableItemRPGCombatant::OnBulletCollided>(this);
        }
        if (RPGBulletSplitterOnCollision* splitter = combatant.bulletSplitter) {
            splitter->SplitBulletSpawned.Add<&PlacableItemRPGCombatant::OnBulletSpawned>(this);
            splitter->SplitBulletCollided.Add<&PlacableItemRPGCombatant::OnBulletCollided>(this);
        }
    }
}

void PlacableItemRPGCombatant::OnActivated() {
    if (burstCount > 0) Shoot();  // at once: of two bullets that leave in the same frame only one would count
    for (int i = 1; i < burstCount; ++i) AfterReal(burstInterval * static_cast<float>(i), [this] { Shoot(); });
}

void PlacableItemRPGCombatant::Shoot() {
    HittableTarget* target = unitBase->TargettedEnemy ? unitBase->TargettedEnemy->HittableTarget.Get() : nullptr;
    if (!Object().IsActiveInScene() || !target) return;
    const UnitCommon* unit = unitBase->UnitCommon;
    const HeroConfig& hero = unit->UnitData->ConfigInfo();

    for (const ShooterCombatant& combatant : shooterCombatants) {
        if (!combatant.shooter) continue;
        RPGBulletShooter& shooter = *combatant.shooter;
        shooter.CritChance = UnitValues::GetCriticalChance(unit);
        shooter.CritDamageMultiply = UnitValues::GetCriticalDamage(unit) / 100 + 1;
        shooter.Ricochet = hero.Ricochet && UnitValues::RollRicochet(unit);
        shooter.Target = target;
        shooter.HitData = {
            .damage = unitBase->Damage(), .knockBack = pushbackMultiplier, .damagerUnit = unitBase->UnitCommon};
        shooter.Attack(target->WorldPosition() + shooter.WorldPosition() - shooterRoot->WorldPosition());
        if (hero.SplitBullet && combatant.bulletSplitter)
            combatant.bulletSplitter->splitChance.value = static_cast<int>(UnitValues::GetBulletSplitChance(unit));
        if (combatant.muzzleVfx) combatant.muzzleVfx->Play();
    }
}

void PlacableItemRPGCombatant::OnBulletSpawned(RPGBullet& bullet) {
    const Colour colour = unitBase->UnitCommon->GetCurrentTierColor();
    if (bullet.trailRenderer) {
        bullet.trailRenderer->from = colour;
        bullet.trailRenderer->to = colour.WithAlpha(0);
    } else if (bullet.sprite) {
        bullet.sprite->colour = colour;
    }
    bullet.HitData.damagerUnit = unitBase->UnitCommon;
}
void PlacableItemRPGCombatant::OnBulletCollided(RPGBullet& bullet, HittableTarget& target) {
    unitBase->UnitCommon->OnHitEnemyEvent.Raise(target.EnemyEntity, &bullet);
}
