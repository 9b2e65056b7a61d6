#include "units/towers/Bomb.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/RPGCollider.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"
#include "units/UnitCommon.h"

void UnitEntityBomb::Describe(Description& unit) {
    UnitBase::Describe(unit);
    unit.Required<&UnitEntityBomb::_bulletPool, &UnitEntityBomb::_spawnPoint, &UnitEntityBomb::_muzzleVfx>();
}
void UnitEntityBomb::OnReadyFill() {
    Bomb* bomb = FindTarget() ? Launch<Bomb>(*_bulletPool, _spawnPoint->WorldPosition(), HitsTold::First) : nullptr;
    if (!bomb) return;
    bomb->AssignTarget(*TargettedEnemy);
    bomb->Shoot(TargettedEnemy->WorldPosition());
    _muzzleVfx->Play();
    OnActivate(bomb);
}

void Bomb::Describe(Description& bomb) {
    LobbedBullet::Describe(bomb);
    bomb.Fields<&Bomb::glow, &Bomb::_explosionSFX>();
}

void Bomb::Shoot(Vector targetPoint) { Lob(targetPoint, 1 + UnitValues::RangeBonus(UnitEntityBomb::HeroId)); }

void Bomb::Explode() {
    const HitData hit = DrawHit(1);
    if (TryAbsorbTarget(hit)) return ReturnToPool();
    Vanish();
    SendAreaHit(*hitbox, hit);
    Emit(_explosionSFX);
    ReturnToPoolAfter(2);
}

void Bomb::OnReturn() {
    LobbedBullet::OnReturn();
    hitbox->Collider->Reset();
}
void Bomb::SetTrailColor() {
    BulletBase::SetTrailColor();
    if (glow) glow->colour = sourceUnit->GetCurrentTierColor();
}

bool TomatoBomb::IsWeakened(const EnemyEntity& enemy) {
    const EnemyAttackSystemBase& attack = *enemy.AttackSystem;
    return attack.FullDamage > 0 && attack.CurrentDamage <= attack.FullDamage / 2;
}

void TomatoBomb::OnHitboxHitSuccess(HittableTarget& target) {
    Bomb::OnHitboxHitSuccess(target);
    if (!target.EnemyEntity || IsWeakened(*target.EnemyEntity)) return;
    EnemyAttackSystemBase& attack = *target.EnemyEntity->AttackSystem;
    attack.CurrentDamage = std::max(attack.CurrentDamage - Damage, attack.FullDamage / 2);
}
