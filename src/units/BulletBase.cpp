#include "units/BulletBase.h"
#include "battle/GameManager.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/RPGBullet.h"
#include "combat/RPGTrigger.h"
#include "combat/enemies/EnemyBulletAbsorber.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/RunValues.h"
#include "skills/UnitValues.h"
#include "toolkit/Chance.h"
#include "toolkit/EzPool.h"
#include "units/BulletStatusEffect.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void BulletBase::Describe(Description& bullet) {
    bullet.Fields<&BulletBase::hitbox, &BulletBase::rpgBullet, &BulletBase::trigger, &BulletBase::trailRenderer,
                  &BulletBase::BulletStatusEffect, &BulletBase::Damage>();
}

void BulletBase::OnWake() {
    poolObject = Get<EzPoolObject>();
    if (trigger) trigger->EnteredTarget.Add<&BulletBase::OnRPGTriggerEnter>(this);
    if (hitbox) hitbox->OnHitSuccess.Add<&BulletBase::OnHitboxHitSuccess>(this);
}

// A simulated bullet forgets its handlers whenever it stops.
void BulletBase::OnEnable() {
    if (!rpgBullet) return;
    rpgBullet->OnCollided.Remove<&BulletBase::OnRPGBulletCollided>(this);
    rpgBullet->OnCollided.Add<&BulletBase::OnRPGBulletCollided>(this);
}

void BulletBase::Prepare(class UnitCommon* unit, float damage, Vector place) {
    UnitCommon = unit;
    sourceUnit = nullptr;
    if (unit) InItSourceUnit(*unit);
    if (unit) HeroId = unit->UnitData->ConfigId;
    Damage = damage;
    Object().SetWorldPosition(place);
    Object().SetWorldRotation({});
    SetSize(1);
    Object().SetActive(true);
}

void BulletBase::InItSourceUnit(class UnitCommon& unitCommon) {
    sourceUnit = unitCommon;
    SetTrailColor();
}
void BulletBase::SetTrailColor() {
    if (!trailRenderer || !sourceUnit) return;
    trailRenderer->from = sourceUnit->GetCurrentTierColor();
    trailRenderer->to = trailRenderer->from.WithAlpha(0);
}
void BulletBase::SetTrail(bool isEmitting) {
    if (!trailRenderer) return;
    trailRenderer->Clear();
    trailRenderer->isEmitting = isEmitting;
}

void BulletBase::AssignTarget(EnemyEntity& enemyEntity) { _targetEnemy = enemyEntity; }

bool BulletBase::IsCritical() const {
    return Chance::IsSuccess(UnitValues::GetCriticalChance(sourceUnit) + ExtraCritChance);
}
float BulletBase::CriticalDamage() const { return Damage * (1 + UnitValues::GetCriticalDamage(sourceUnit) / 100); }
HitData BulletBase::DrawHit(float knockBack) const {
    const bool isCritical = IsCritical();
    return {isCritical ? DamageType::Critical : DamageType::Default, isCritical ? CriticalDamage() : Damage, knockBack,
            UnitCommon};
}

HitData DrawRunHit(float damage, float knockBack, UnitCommon* damager) {
    const RunValues& run = RunValues::Current();
    if (!Chance::IsSuccess(run.CritChancePercenet.GetValue())) return {DamageType::Default, damage, knockBack, damager};
    return {DamageType::Critical, damage * (1 + run.CritDamagePercent.GetValue() / 100), knockBack, damager};
}

// An ability that hears of the hit may leave nobody to be hit.
void BulletBase::HitInPassing(HittableTarget& target, float knockBack) {
    OnHitSuccess.Raise(*this, target.EnemyEntity);
    if (target.IsRegistered()) target.ReceiveHit(DrawHit(knockBack));
}
void BulletBase::SendAreaHit(Hitbox& area, HitData hit) {
    hit.IgnoreAbsorb = true;
    area.SetHitData(hit);
    area.SendHit();
}

bool BulletBase::IsBurning() const { return BulletStatusEffect && BulletStatusEffect->IsBurning; }

bool BulletBase::TryAbsorbTarget(HitData hit) {
    auto* absorber = _targetEnemy && !_targetEnemy->IsDead ? _targetEnemy->Get<EnemyBulletAbsorber>() : nullptr;
    if (!hit.damagerUnit) hit.damagerUnit = sourceUnit;
    return absorber && hit.damagerUnit && absorber->TryAbsorbHit(hit);
}

void BulletBase::ReturnToPool() {
    if (!poolObject || !Object().IsActive()) return;
    delayedReturnToPool.Kill();
    ReturningToPool.Raise(*this);
    OnReturn();
    if (BulletStatusEffect) BulletStatusEffect->OnReset();
    ExtraCritChance = 0;
    _targetEnemy = nullptr;
    Object().SetActive(false);  // also when its pool is gone, and it is destroyed instead
    poolObject->ReturnToPool();
    OnComplete();
}
void BulletBase::ReturnToPoolAfter(float realSeconds) {
    delayedReturnToPool.Kill();
    delayedReturnToPool = AfterReal(realSeconds, [this] { ReturnToPool(); });
}
void BulletBase::EndWithEachWave() { GameManager::OnWaveEndEvent.Add<&BulletBase::ReturnToPool>(this); }
void BulletBase::OnComplete() { OnCompleteEvent.Raise(*this); }

void BulletBase::OnHitboxHitSuccess(HittableTarget& target) { OnHitSuccess.Raise(*this, target.EnemyEntity); }
void BulletBase::OnRPGBulletCollided(RPGBullet&, HittableTarget& target) {
    OnHitSuccess.Raise(*this, target.EnemyEntity);
}
void BulletBase::OnRPGTriggerEnter(HittableTarget& target) { OnHitSuccess.Raise(*this, target.EnemyEntity); }
