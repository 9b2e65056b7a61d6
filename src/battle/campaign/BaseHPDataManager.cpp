#include "battle/campaign/BaseHPDataManager.h"

void BaseHPDataManager::Describe(Description& data) {
    data.Fields<&BaseHPDataManager::CurrentUpgradeLevel, &BaseHPDataManager::BaseHP, &BaseHPDataManager::CurrentHP,
                &BaseHPDataManager::NextHP, &BaseHPDataManager::PerUpgradeHpIncrease, &BaseHPDataManager::BaseCost,
                &BaseHPDataManager::CurrentCost, &BaseHPDataManager::PerUpgradeCostIncrease>();
}

void BaseHPDataManager::OnWake() {
    SingletonNonpersistent::OnWake();
    if (const std::optional<int> health = Remote::Instance().WallHealth) BaseHP = CurrentHP = *health;
}
