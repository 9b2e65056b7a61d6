#include "skills/SkillChoiceManager.h"
#include "base/Random.h"
#include "config/MasterConfig.h"
#include "skills/SkillSystemManager.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void BaseStatValue::Describe(Description& value) { value.Fields<&BaseStatValue::UniqueKey>(); }

void SkillChoiceManager::Describe(Description& manager) {
    manager.Fields<&SkillChoiceManager::DamageMultiplier, &SkillChoiceManager::CritChancePercenet,
                   &SkillChoiceManager::CritDamagePercent, &SkillChoiceManager::BulletRicochetChancePercent,
                   &SkillChoiceManager::DoubleShootChancePercent, &SkillChoiceManager::BulletSplitChancePercent>();
}

void SkillChoiceManager::OnWake() {
    SingletonNonpersistent::OnWake();
    SetupInitialValues();
}

void SkillChoiceManager::SetupInitialValues() {
    DamageMultiplier.SetValue(1);
    CritChancePercenet.SetValue(5);
    CritDamagePercent.SetValue(20);
    for (BaseStatValue* value : {&BulletRicochetChancePercent, &DoubleShootChancePercent, &BulletSplitChancePercent})
        value->SetValue(0);
    SkillAddValue = UnitFillReduceValue = ExpAddValue = SkillRangeValue = SkillDurationValue = 0;
    LifeStealChancePercent = MissChancePercent = LuckChancePercent = BallExtraSpeed = 0;
    EnemyMoveSpeedMultiplier = BossDamageMultiplier = 1;
    MergeBonus = 0;
}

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
    const float run = DamageMultiplier.GetValue();
    return run + (ValueFor(DamageMultiplier, unit, SkillNumbers::DamageBonus) - run) / 100;
}
float SkillChoiceManager::GetCriticalChance(const UnitCommon* unit) const {
    return ValueFor(CritChancePercenet, unit, SkillNumbers::CriticalChance);
}
float SkillChoiceManager::GetCriticalDamage(const UnitCommon* unit) const {
    return ValueFor(CritDamagePercent, unit, SkillNumbers::CriticalDamage);
}
float SkillChoiceManager::GetRicochetChance(const UnitCommon* unit) const {
    return ValueFor(BulletRicochetChancePercent, unit, SkillNumbers::RicochetChance, true);
}
float SkillChoiceManager::GetDoubleShootChance(const UnitCommon* unit) const {
    return ValueFor(DoubleShootChancePercent, unit, SkillNumbers::EchoChance, true);
}
float SkillChoiceManager::GetBulletSplitChance(const UnitCommon* unit) const {
    return ValueFor(BulletSplitChancePercent, unit, SkillNumbers::SplitChance, true);
}

bool SkillChoiceManager::CheckDoubleDeparturet(int unitId) const {
    const float chance = MasterConfig::Instance().NewSkillSystem
                             ? KindBonus(unitId, SkillNumbers::DoubledChargeChance) / 100
                             : SkillAddValue;
    return chance > 0 && Random::Value() < chance;
}

// The skills of a kind stand in for the run's value, except for durations, where both count.
static float ShareFor(int heroId, int skillId, float SkillChoiceManager::* runValue) {
    const auto* skills = SkillChoiceManager::Instance();
    if (!skills) return 0;
    return MasterConfig::Instance().NewSkillSystem ? KindBonus(heroId, skillId) / 100 : skills->*runValue;
}
float SkillChoiceManager::RangeBonus(int heroId) {
    return ShareFor(heroId, SkillNumbers::WiderRange, &SkillChoiceManager::SkillRangeValue);
}
float SkillChoiceManager::FillReduction(int heroId) {
    return ShareFor(heroId, SkillNumbers::SavedCharge, &SkillChoiceManager::UnitFillReduceValue);
}
float SkillChoiceManager::DurationBonus(int heroId) {
    return Instance() ? Instance()->SkillDurationValue + KindBonus(heroId, SkillNumbers::LongerEffects) / 100 : 0;
}
