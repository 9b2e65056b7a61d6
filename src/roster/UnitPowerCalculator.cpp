#include "roster/UnitPowerCalculator.h"
#include "config/tables/UnitTables.h"
#include "roster/UnitDataManager.h"
#include "units/data/UnitData.h"

static float TargetMultiplier(const UnitData& unit) {
    constexpr int randomTarget = 3;
    return unit.ConfigInfo().TargetType == randomTarget ? 1.25f : 1.1f;
}

static float AttackPatternMultiplier(AttackPattern pattern) {
    switch (pattern) {
    case AttackPattern::AreaOfEffect: return 2;
    case AttackPattern::ProjectilePath: return 1.5f;
    default: return 1.1f;
    }
}

static float RarityTypeMultiplier(RarityType rarity) {
    switch (rarity) {
    case RarityType::Common: return 1.1f;
    case RarityType::Rare: return 1.2f;
    case RarityType::Epic: return 1.3f;
    case RarityType::Legendary: return 1.5f;
    case RarityType::Eternal: return 1.75f;
    default: return 1;
    }
}

static float LevelMultiplier(int level) { return 1 + 0.05f * static_cast<float>(level); }

static float UnlockAbilityMultiplier(const UnitData& unit) {
    return 1 + 0.5f * static_cast<float>(UnitDataManager::Instance()->GetUnitUnlockAbilityCount(unit));
}

float UnitPowerCalculator::GetUnitPower(const UnitData& unit) {
    return GetUnitPower(unit, UnitDataManager::Instance()->GetUnitLevelNo(unit));
}

float UnitPowerCalculator::GetUnitPower(const UnitData& unit, int level) {
    const UnitStatInfo* strength = unit.GetStat(StatType::Strength);
    const float damage = strength ? strength->GetDamageValue(level, unit.ConfigId) : 0;
    const float ofKind = damage * TargetMultiplier(unit) * AttackPatternMultiplier(unit.AttackPattern()) *
                         RarityTypeMultiplier(unit.rarityType);
    return UnlockAbilityMultiplier(unit) * (LevelMultiplier(level) * ofKind);
}

void UnitPowerCalculator::CalculateCurrentPower() {
    _currentPower = 0;
    if (const auto* roster = UnitDataManager::Instance())
        for (const Ref<UnitData>& unit : roster->GetEquipedUnitDataList()) _currentPower += GetUnitPower(*unit);
}
