#include "skills/SkillChoiceManager.h"
#include "base/Random.h"
#include "config/MasterConfig.h"
#include "skills/SkillSystemManager.h"
#include "toolkit/Chance.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void SkillChoiceManager::Describe(Description& manager) { manager.Fields<&SkillChoiceManager::_startValues>(); }

void SkillChoiceManager::OnWake() {
    SingletonNonpersistent::OnWake();
    SetupInitialValues();
}

void SkillChoiceManager::SetupInitialValues() { RunValues::Current() = _startValues; }

// What a unit kind's chosen skills add, in percent. Only the weighted skill system has them.
static float KindBonus(int heroId, int skillId) {
    return MasterConfig::Instance().NewSkillSystem
               ? static_cast<float>(SkillSystemManager::Instance().GetSkillAddValue(heroId, skillId))
               : 0;
}

// A chance of exactly 100 is a guarantee for some time, to which the kind's skills add nothing.
float SkillChoiceManager::ValueFor(const BaseStatValue& value, const UnitCommon* unit, int skillId,
                                   bool canBeGuaranteed) const {
    float sum = value.GetValue();
    if (!unit) return sum;
    if (!canBeGuaranteed || sum != 100) sum += KindBonus(unit->UnitData->ConfigId, skillId);
    return value.UniqueKey ? sum + unit->GetStatValue(*value.UniqueKey) : sum;
}

float SkillChoiceManager::GetDamageMultiplier(const UnitCommon* unit) const {
    const float run = RunValues::Current().DamageMultiplier.GetValue();
    return run + (ValueFor(RunValues::Current().DamageMultiplier, unit, SkillNumbers::DamageBonus) - run) / 100;
}
float SkillChoiceManager::GetCriticalChance(const UnitCommon* unit) const {
    return ValueFor(RunValues::Current().CritChancePercenet, unit, SkillNumbers::CriticalChance);
}
float SkillChoiceManager::GetCriticalDamage(const UnitCommon* unit) const {
    return ValueFor(RunValues::Current().CritDamagePercent, unit, SkillNumbers::CriticalDamage);
}
float SkillChoiceManager::GetRicochetChance(const UnitCommon* unit) const {
    return ValueFor(RunValues::Current().BulletRicochetChancePercent, unit, SkillNumbers::RicochetChance, true);
}
float SkillChoiceManager::GetDoubleShootChance(const UnitCommon* unit) const {
    return ValueFor(RunValues::Current().DoubleShootChancePercent, unit, SkillNumbers::EchoChance, true);
}
float SkillChoiceManager::GetBulletSplitChance(const UnitCommon* unit) const {
    return ValueFor(RunValues::Current().BulletSplitChancePercent, unit, SkillNumbers::SplitChance, true);
}

static bool RollsShot(float percent) { return percent >= 100 || Chance::IsSuccess(percent); }
bool SkillChoiceManager::RollRicochet(const UnitCommon* unit) const { return RollsShot(GetRicochetChance(unit)); }
bool SkillChoiceManager::RollDoubleShot(const UnitCommon* unit) const { return RollsShot(GetDoubleShootChance(unit)); }

bool SkillChoiceManager::CheckDoubleDeparturet(int unitId) const {
    const float chance = MasterConfig::Instance().NewSkillSystem
                             ? KindBonus(unitId, SkillNumbers::DoubledChargeChance) / 100
                             : RunValues::Current().SkillAddValue;
    return chance > 0 && Random::Value() < chance;
}

// The skills of a kind stand in for the run's value, except for durations, where both count.
static float ShareFor(int heroId, int skillId, float RunValues::* runValue) {
    const auto* skills = SkillChoiceManager::Instance();
    if (!skills) return 0;
    return MasterConfig::Instance().NewSkillSystem ? KindBonus(heroId, skillId) / 100 : RunValues::Current().*runValue;
}
float SkillChoiceManager::RangeBonus(int heroId) {
    return ShareFor(heroId, SkillNumbers::WiderRange, &RunValues::SkillRangeValue);
}
float SkillChoiceManager::FillReduction(int heroId) {
    return ShareFor(heroId, SkillNumbers::SavedCharge, &RunValues::UnitFillReduceValue);
}
float SkillChoiceManager::DurationBonus(int heroId) {
    return Instance() ? RunValues::Current().SkillDurationValue + KindBonus(heroId, SkillNumbers::LongerEffects) / 100
                      : 0;
}
