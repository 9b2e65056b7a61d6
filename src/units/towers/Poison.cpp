#include "units/towers/Poison.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"

void UnitEntityPoison::Describe(Description& unit) {
    AreaTower::Describe(unit);
    unit.Required<&UnitEntityPoison::poisonPool>();
    unit.Fields<&UnitEntityPoison::Clouds, &UnitEntityPoison::MoveSpeedMultiplier>();
}

void UnitEntityPoison::OnBulletReachedEnd(Vector place) {
    auto* cloud = Launch<PoisonEntity>(*poisonPool, place + AreaOffset);
    if (!cloud) return;
    cloud->MoveSpeedMultiply = MoveSpeedMultiplier;
    cloud->StartPoison(Clouds);
}

void PoisonEntity::Describe(Description& cloud) {
    TickingArea::Describe(cloud);
    cloud.Required<&PoisonEntity::maskRoot, &PoisonEntity::bg>();
    cloud.Fields<&PoisonEntity::maskScale, &PoisonEntity::bgShakeDuration, &PoisonEntity::bgShakeStrength,
                 &PoisonEntity::bgShakeVibrato>();
}

void PoisonEntity::OnAppear() {
    bg->position = {};
    _waft = Tween::ShakePosition(*bg, {bgShakeStrength, bgShakeStrength}, bgShakeDuration, bgShakeVibrato, false);
    _waft.Endless();
    const float size = 1 + UnitValues::RangeBonus(HeroId);
    maskRoot->scale = {};
    Tween::Scale(*maskRoot, maskScale * Vector{size, size, 1}, 1);
}

void PoisonEntity::OnFade() {
    _waft.Kill();
    maskRoot->scale = {};
}

void PoisonEntity::OnHitboxHitSuccess(HittableTarget& target) {
    TickingArea::OnHitboxHitSuccess(target);
    EnemyEntity* enemy = target.EnemyEntity;
    if (!enemy || enemy->IsDead) return;
    if (MoveSpeedMultiply < 1) enemy->MovementSpeedMultiply(PerTickTime, MoveSpeedMultiply);
    enemy->Status.ShowPoison(1.5f * PerTickTime);  // no gap until the next tick
}
