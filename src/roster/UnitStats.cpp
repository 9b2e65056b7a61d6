#include "roster/UnitStats.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"

void StatData::Describe(Description& data) {
    data.Fields<&StatData::uniqueKey, &StatData::statType, &StatData::statName, &StatData::statIcon>();
}
void UnitStatInfo::Describe(Description& info) {
    info.Fields<&UnitStatInfo::statData, &UnitStatInfo::baseValue, &UnitStatInfo::perLevelIncreaseValue>();
}
void UnitUpgradeInfo::Describe(Description& info) {
    info.Fields<&UnitUpgradeInfo::isResourceType, &UnitUpgradeInfo::resourceType, &UnitUpgradeInfo::isSelfCardType,
                &UnitUpgradeInfo::baseAmount, &UnitUpgradeInfo::perLevelIncreaseAmount>();
}

float UnitStatInfo::GetDamageValue(int level, int configId) const {
    level = std::max(level, 1);
    const auto* table = ConfigManager::GetConfig<HeroConfigTable>();
    const HeroConfig* hero = table ? table->GetRowData(configId) : nullptr;
    if (!hero || hero->LevelValue.empty()) return GetCurrentValue(level);
    const std::vector<float>& values = hero->LevelValue;
    const int listed = static_cast<int>(values.size());
    return level <= listed ? values[static_cast<size_t>(level) - 1]
                           : values.back() + perLevelIncreaseValue * static_cast<float>(level - listed) * 0.5f;
}

int UnitUpgradeInfo::GetResourceUpgradeCost(int level) const {
    if (level < 2) return 5;
    int cost = baseAmount;
    for (int i = 1; i < level; ++i) cost += perLevelIncreaseAmount + 25 * (i / 10);
    return cost;
}

int UnitUpgradeInfo::GetCumulativeUpgradeCost(int targetLevel) const {
    if (targetLevel < 1) return 0;
    return targetLevel * baseAmount + perLevelIncreaseAmount * (targetLevel * (targetLevel - 1) / 2);
}
