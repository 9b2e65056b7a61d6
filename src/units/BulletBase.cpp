#include "units/BulletBase.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/RPGBullet.h"
#include "combat/RPGTrigger.h"
#include "combat/enemies/EnemyBulletAbsorber.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/SkillChoiceManager.h"
#include "toolkit/Chance.h"
#include "toolkit/EzPool.h"
#include "units/UnitCommon.h"

void BulletBase::Describe(Description& bullet) {
    bullet.Fields<&BulletBase::hitbox, &BulletBase::rpgBullet, &BulletBase::trigger, &BulletBase::trailRenderer,
                  &BulletBase::Damage>();
}

void BulletBase::OnWake() {
    skillChoiceManager = SkillChoiceManager::Instance();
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
    return skillChoiceManager && Chance::IsSuccess(skillChoiceManager->GetCriticalChance(sourceUnit) + ExtraCritChance);
}
float BulletBase::CriticalDamage() const {
    return Damage * (1 + (skillChoiceManager ? skillChoiceManager->GetCriticalDamage(sourceUnit) : 0) / 100);
}
HitData BulletBase::DrawHit(float knockBack) const {
    const bool isCritical = IsCritical();
    return {isCritical ? DamageType::Critical : DamageType::Default, isCritical ? CriticalDamage() : Damage, knockBack,
            UnitCommon};
}

bool BulletBase::TryAbsorbTarget(HitData hit) {
    auto* absorber = _targetEnemy && !_targetEnemy->IsDead ? _targetEnemy->Get<EnemyBulletAbsorber>() : nullptr;
    if (!hit.damagerUnit) hit.damagerUnit = sourceUnit;
    return absorber && hit.damagerUnit && absorber->TryAbsorbHit(hit);
}

void BulletBase::ReturnToPool() {
    if (!poolObject) return;
    ReturningToPool.Raise(*this);
    poolObject->ReturnToPool();
    ExtraCritChance = 0;
    OnComplete();
}
void BulletBase::OnComplete() { OnCompleteEvent.Raise(*this); }

void BulletBase::OnHitboxHitSuccess(HittableTarget& target) { OnHitSuccess.Raise(*this, target.EnemyEntity); }
void BulletBase::OnRPGBulletCollided(RPGBullet&, HittableTarget& target) {
    OnHitSuccess.Raise(*this, target.EnemyEntity);
}
void BulletBase::OnRPGTriggerEnter(HittableTarget& target) { OnHitSuccess.Raise(*this, target.EnemyEntity); }
