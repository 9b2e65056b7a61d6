#include "skills/UnitValues.h"
#include "skills/RunValues.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SkillSystemManager.h"
#include "toolkit/Chance.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

// What a unit kind's chosen skills add, in percent. Only a run with the weighted skill system has them.
static float KindBonus(int heroId, int skillId) {
    if (!SkillChoiceManager::Instance() || !SkillChoiceManager::IsWeighted()) return 0;
    return static_cast<float>(SkillSystemManager::Instance().GetSkillAddValue(heroId, skillId));
}

// What one unit has beyond the run's value, in percent: by its kind's skills, and by its own boosts.
static float UnitBonus(const BaseStatValue& value, const UnitCommon* unit, int skillId) {
    if (!unit) return 0;
    const float boost = value.UniqueKey ? unit->GetStatValue(*value.UniqueKey) : 0;
    return KindBonus(unit->UnitData->ConfigId, skillId) + boost;
}

static float PercentFor(const BaseStatValue& value, const UnitCommon* unit, int skillId) {
    return value.GetValue() + UnitBonus(value, unit, skillId);
}

// Exactly 100 is a guarantee for some time, to which the kind's skills add nothing.
static float ShotChanceFor(const BaseStatValue& value, const UnitCommon* unit, int skillId) {
    const bool isGuaranteed = value.GetValue() == 100;
    return PercentFor(value, unit, isGuaranteed ? SkillNumbers::None : skillId);
}

float UnitValues::GetDamageMultiplier(const UnitCommon* unit) {
    const BaseStatValue& factor = RunValues::Current().DamageMultiplier;
    return factor.GetValue() + UnitBonus(factor, unit, SkillNumbers::DamageBonus) / 100;
}
float UnitValues::GetCriticalChance(const UnitCommon* unit) {
    return PercentFor(RunValues::Current().CritChancePercenet, unit, SkillNumbers::CriticalChance);
}
float UnitValues::GetCriticalDamage(const UnitCommon* unit) {
    return PercentFor(RunValues::Current().CritDamagePercent, unit, SkillNumbers::CriticalDamage);
}
float UnitValues::GetRicochetChance(const UnitCommon* unit) {
    return ShotChanceFor(RunValues::Current().BulletRicochetChancePercent, unit, SkillNumbers::RicochetChance);
}
float UnitValues::GetDoubleShootChance(const UnitCommon* unit) {
    return ShotChanceFor(RunValues::Current().DoubleShootChancePercent, unit, SkillNumbers::EchoChance);
}
float UnitValues::GetBulletSplitChance(const UnitCommon* unit) {
    return ShotChanceFor(RunValues::Current().BulletSplitChancePercent, unit, SkillNumbers::SplitChance);
}

static bool RollsShot(float percent) { return percent >= 100 || Chance::IsSuccess(percent); }
bool UnitValues::RollRicochet(const UnitCommon* unit) { return RollsShot(GetRicochetChance(unit)); }
bool UnitValues::RollDoubleShot(const UnitCommon* unit) { return RollsShot(GetDoubleShootChance(unit)); }

// The weighted system goes by the kind's skills alone, the plain one by the run's value.
static float ShareFor(int heroId, int skillId, float RunValues::* runValue) {
    return SkillChoiceManager::IsWeighted() ? KindBonus(heroId, skillId) / 100 : RunValues::Current().*runValue;
}

float UnitValues::DoubledChargeChance(int heroId) {
    return ShareFor(heroId, SkillNumbers::DoubledChargeChance, &RunValues::SkillAddValue);
}
bool UnitValues::CheckDoubleDeparturet(int heroId) {
    const float chance = DoubledChargeChance(heroId);
    return chance > 0 && Random::Value() < chance;
}

float UnitValues::RangeBonus(int heroId) {
    return ShareFor(heroId, SkillNumbers::WiderRange, &RunValues::SkillRangeValue);
}
float UnitValues::FillReduction(int heroId) {
    return ShareFor(heroId, SkillNumbers::SavedCharge, &RunValues::UnitFillReduceValue);
}
float UnitValues::DurationBonus(int heroId) {
    return RunValues::Current().SkillDurationValue + KindBonus(heroId, SkillNumbers::LongerEffects) / 100;
}
