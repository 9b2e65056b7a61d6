#pragma once
#include "roster/UnitRewardData.h"

// Keeps the stock of cards that runs are paid from, on this device. Units that no longer exist are dropped from it.
struct UnitRewardStorage {
    static constexpr const char* FileName = "unit_rewards.json";

    static std::vector<UnitRewardData> Load();  // empty when it is missing or can't be read
    static void Save(const std::vector<UnitRewardData>& stock);
    static std::vector<UnitRewardData> LoadFromPreferences();
    static void SaveToPreferences(const std::vector<UnitRewardData>& stock);
    static UnitData* ResolveUnit(int configId);
};
