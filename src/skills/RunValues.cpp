#include "skills/RunValues.h"
#include "core/Singletons.h"

namespace {
struct CurrentRun : Singleton<CurrentRun> {
    RunValues values;
};
}

void BaseStatValue::Describe(Description& value) { value.Fields<&BaseStatValue::fValue, &BaseStatValue::UniqueKey>(); }

void RunValues::Describe(Description& values) {
    using Run = RunValues;
    values.Fields<&Run::DamageMultiplier, &Run::CritChancePercenet, &Run::CritDamagePercent,
                  &Run::BulletRicochetChancePercent, &Run::DoubleShootChancePercent, &Run::BulletSplitChancePercent,
                  &Run::SkillAddValue, &Run::UnitFillReduceValue, &Run::SkillRangeValue, &Run::SkillDurationValue,
                  &Run::LifeStealChancePercent, &Run::MissChancePercent, &Run::LuckChancePercent, &Run::MergeBonus,
                  &Run::BallExtraSpeed, &Run::EnemyMoveSpeedMultiplier, &Run::BossDamageMultiplier, &Run::ExpAddValue,
                  &Run::EnergyStorage_CriticalHitChance, &Run::EnergyStorage_FillTimes, &Run::EnergyStorage_FillCount,
                  &Run::Aircraft_SpeedAddValue, &Run::Aircraft_CriticalHitChance, &Run::Aircraft_BulletCountAddValue>();
}

RunValues& RunValues::Current() { return CurrentRun::Instance().values; }
