#include "units/towers/FireEntity.h"
#include "combat/StatusPoolManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"
#include "units/UnitCommon.h"
#include "units/towers/Molotov.h"

void FireEntity::Describe(Description& fire) {
    BulletBase::Describe(fire);
    fire.Required<&FireEntity::fireVfx>();
    fire.Fields<&FireEntity::damagePerTick, &FireEntity::PerTickTime>();
}

void FireEntity::OnWake() {
    BulletBase::OnWake();
    _timer.Finished.Add<&FireEntity::SendDamage>(this);
}

void FireEntity::Ignite(EnemyEntity& enemy, float totalDamage, float duration, class UnitCommon* unit) {
    FireEntity* fire = StatusPoolManager::GetFireEntity(nullptr, enemy.WorldPosition());
    if (!fire) return;
    fire->UnitCommon = unit;
    fire->StartBurning(enemy, totalDamage, duration);
}

void FireEntity::StartBurning(EnemyEntity& enemyEntity, float totalDamage, float duration) {
    if (enemyEntity.IsDead) return ReturnToPool();
    _target = enemyEntity;
    enemyEntity.Status.SetBurnCount(enemyEntity.Status.BurnCount() + 1);
    enemyEntity.OnLifeEndEvent.Add<&FireEntity::Kill>(this);
    Object().SetParent(enemyEntity.Object());
    Object().position = {};
    Object().rotation = {};
    SetSize(1);

    const float totalDuration = duration * (1 + UnitValues::DurationBonus(UnitEntityMolotov::HeroId));
    _ticksLeft = static_cast<int>(std::ceil(totalDuration / PerTickTime));
    Damage = damagePerTick * totalDamage;
    _timer.Start(PerTickTime);
    fireVfx->Play();
}

// The hit comes last: a death may send this fire to its pool, and from there onto the next enemy.
void FireEntity::SendDamage() {
    EnemyEntity* enemy = _target;
    if (!enemy) return;  // a stopped timer still ends once
    HitData hit = DrawRunHit(Damage, 0, UnitCommon);
    hit.IgnoreAbsorb = true;
    if (--_ticksLeft > 0) _timer.Start();
    else Kill();
    enemy->TakeHit(hit);
}

void FireEntity::OnReturn() {
    if (EnemyEntity* enemy = std::exchange(_target, nullptr)) {
        enemy->Status.SetBurnCount(enemy->Status.BurnCount() - 1);
        enemy->OnLifeEndEvent.Remove<&FireEntity::Kill>(this);
    }
    _timer.Stop(false);
    UnitCommon = nullptr;
}
