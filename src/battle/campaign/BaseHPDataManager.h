#pragma once
#include "toolkit/Singletons.h"

// What the wall can take, and what it would cost to strengthen it. Remote values may change its health.
class BaseHPDataManager : public SingletonNonpersistent<BaseHPDataManager> {
public:
    static void Describe(Description& data);
    int GetUpgradeCost(int level) const {
        return static_cast<int>(static_cast<float>(BaseCost) + PerUpgradeCostIncrease * static_cast<float>(level));
    }

    int CurrentUpgradeLevel = 0;
    int BaseHP = 100, CurrentHP = 100, NextHP = 100;
    float PerUpgradeHpIncrease = 0;
    int BaseCost = 0, CurrentCost = 0;
    float PerUpgradeCostIncrease = 0;
};
