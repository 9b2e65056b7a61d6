#pragma once
#include "core/Singletons.h"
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

    // Remote values come before the manager is made, and wait for it here.
    struct Remote : Singleton<Remote> {
        std::optional<int> WallHealth;
    };

private:
    void OnWake() override;
};
