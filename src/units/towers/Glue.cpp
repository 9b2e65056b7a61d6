#include "units/towers/Glue.h"
#include "combat/Hitbox.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"
#include "units/BulletStatusEffect.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void UnitEntityGlue::Describe(Description& unit) {
    AreaTower::Describe(unit);
    unit.Required<&UnitEntityGlue::gluePool>();
}

void UnitEntityGlue::OnBulletReachedEnd(Vector place) {
    auto* puddle = Launch<GlueEntity>(*gluePool, place + AreaOffset);
    if (!puddle) return;
    puddle->StartGlue();
    OnGlueEntitySpawnEvent.Raise(*puddle);
}

void GlueEntity::Describe(Description& puddle) {
    BulletBase::Describe(puddle);
    puddle.Required<&GlueEntity::maskRoot, &GlueEntity::directHitHitbox, &GlueEntity::poisonVfx, &GlueEntity::endVfx>();
    puddle.Fields<&GlueEntity::totalDuration, &GlueEntity::maskScale>();
}

void GlueEntity::OnWake() {
    BulletBase::OnWake();
    _timer.Finished.Add<&GlueEntity::Kill>(this);
}

float GlueEntity::Duration() const {
    const UnitStatInfo* duration = UnitCommon ? UnitCommon->UnitData->GetStat(StatType::Duration) : nullptr;
    return duration ? duration->GetCurrentValue(std::max(UnitCommon->MetaLevel(), 1)) : totalDuration;
}

void GlueEntity::StartGlue() {
    _enemyEntities.clear();
    const float size = 1 + UnitValues::RangeBonus(HeroId);
    maskRoot->scale = {};
    maskRoot->SetActive(true);
    Tween::Scale(*maskRoot, maskScale * Vector{size, size, 1}, 0.4f).Along(OutBack);
    _timer.Start(Duration());
    poisonVfx->Play();
    SendAreaHit(*directHitHitbox, DrawHit(0));
}

EnemyEntity* GlueEntity::GluableEnemy(const HittableTarget& target) const {
    EnemyEntity* enemy = target.EnemyEntity;
    return enemy && !enemy->IsBoss() && !enemy->IsDead && !_timer.IsFinished() ? enemy : nullptr;
}

void GlueEntity::OnRPGTriggerEnter(HittableTarget& target) {
    BulletBase::OnRPGTriggerEnter(target);
    if (EnemyEntity* enemy = GluableEnemy(target)) Glue(*enemy);
}

void GlueEntity::OnHitboxHitSuccess(HittableTarget& target) {
    BulletBase::OnHitboxHitSuccess(target);
    EnemyEntity* enemy = GluableEnemy(target);
    if (!enemy) return;
    if (!std::ranges::count(_enemyEntities, enemy, &Ref<EnemyEntity>::Get)) {
        _enemyEntities.emplace_back(enemy);
        enemy->TakeHit({.damage = Damage, .damagerUnit = UnitCommon, .IgnoreAbsorb = true});
    }
    if (!enemy->IsDead) Glue(*enemy);
}

// The enemy counts real seconds, and shall not be stuck longer than the puddle lies there.
void GlueEntity::Glue(EnemyEntity& enemy) {
    enemy.Glued(_timer.TimeLeft() / std::max(Time::Scale(), 1.f));
    OnGlueEnemyEvent.Raise(enemy);
}

void GlueEntity::Kill() {
    maskRoot->SetActive(false);
    poisonVfx->Stop();
    endVfx->Play();
    OnGlueEnemyEvent.RemoveAll();
    if (BulletStatusEffect) BulletStatusEffect->StopBurn();
    ReturnToPoolAfter(1);
}
