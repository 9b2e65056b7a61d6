#pragma once
#include "config/RewardCells.h"
#include "render/Sprite.h"
#include "toolkit/UniqueKey.h"

// What players see of a unit; the last three of a bouncer.
enum class StatType { None, Strength, Duration, Cost, Type, HitToFill, Target, BallSpeed, BallTrigger, BallCoins };

class StatData : public Asset {
public:
    static void Describe(Description& data);
    Ref<UniqueKey> uniqueKey;
    StatType statType = StatType::None;
    std::string statName;
    Ref<Sprite> statIcon;
};

// One line of a unit's values.
struct UnitStatInfo {
    static void Describe(Description& info);
    float GetCurrentValue(int level) const { return baseValue + perLevelIncreaseValue * static_cast<float>(level - 1); }
    float GetDamageValue(int level, int configId) const;  // by the unit's table row, if that says it

    Ref<StatData> statData;
    float baseValue = 0, perLevelIncreaseValue = 0;
};

// One line of what a unit's next level costs: a currency, or its own cards.
struct UnitUpgradeInfo {
    static void Describe(Description& info);
    void InItUpgradeResourceType() { isSelfCardType = !isResourceType; }
    // What this line would ask; the game's own prices come from the table of level costs.
    int GetUpgradeAmount(int level) const {
        return isResourceType ? GetResourceUpgradeCost(level) : GetSelfCardUpgradeCost(level);
    }
    int GetSelfCardUpgradeCost(int level) const { return baseAmount + perLevelIncreaseAmount * (level - 1); }
    int GetResourceUpgradeCost(int level) const;  // its step grows every ten levels
    int GetCumulativeUpgradeCost(int targetLevel) const;

    bool isResourceType = false;
    ResourceType resourceType = ResourceType::None;
    bool isSelfCardType = false;
    int baseAmount = 0, perLevelIncreaseAmount = 0;
};
