#include "units/towers/Freeze.h"
#include "combat/RPGBullet.h"
#include "combat/enemies/EnemyEntity.h"
#include "skills/UnitValues.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void UnitEntityFreeze::Describe(Description& unit) {
    ShooterUnit::Describe(unit);
    unit.Required<&UnitEntityFreeze::_freezeDurationMultiplier>();
    unit.Fields<&UnitEntityFreeze::_shortestFreeze, &UnitEntityFreeze::_longestFreeze>();
}

float UnitEntityFreeze::IceDuration() const {
    const UnitStatInfo* duration = UnitData()->GetStat(StatType::Duration);
    const float byMerges = _freezeDurationMultiplier.at(static_cast<size_t>(UnitCommon->MergeLevel()) - 1);
    const float seconds = duration ? duration->GetCurrentValue(UpgradeLevel()) * byMerges : 0;
    return std::clamp(seconds, _shortestFreeze, _longestFreeze) * (1 + UnitValues::DurationBonus(UnitData()->ConfigId));
}

void UnitEntityFreeze::OnBulletSpawned(RPGBullet& bullet) {
    bullet.HitData = {.damage = Damage(), .knockBack = 1, .damagerUnit = UnitCommon};
}

void UnitEntityFreeze::OnEnemyHit(RPGBullet&, EnemyEntity& enemy) {
    if (enemy.HasStatus(StatusEffects::Frozen)) return;
    if (enemy.Status.canBeFrozen) enemy.OnFrozenStateChangeEvent.Add<&UnitEntityFreeze::OnEnemyFrozenStateChange>(this);
    enemy.Freeze(IceDuration());
    enemy.TakeHit({.damage = BaseDamage(), .damagerUnit = UnitCommon});
}

void UnitEntityFreeze::OnEnemyFrozenStateChange(bool isFrozen, EnemyEntity& enemy) {
    if (!isFrozen) enemy.OnFrozenStateChangeEvent.Remove<&UnitEntityFreeze::OnEnemyFrozenStateChange>(this);
    OnFrozenStateChangeEvent.Raise(isFrozen, enemy);
}
