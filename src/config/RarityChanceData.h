#pragma once
#include "config/RewardCells.h"

struct RarityChanceInfo {
    static void Describe(Description& info);
    static RarityChanceInfo Parse(std::string_view text);  // "0:50"
    float FloatValue() const { return static_cast<float>(value) / 100; }

    RarityType rarityType = RarityType::Common;
    int value = 0;  // a weight in percent, or a count of cards
};

// How a number of cards is shared among rarities.
struct RarityChanceData {
    static void Describe(Description& data);
    static RarityChanceData Parse(std::string_view text);  // "0:50|1:30|2:20"

    const RarityChanceInfo* GetChanceInfo(RarityType rarity) const;
    bool Exists(RarityType rarity) const { return GetChanceInfo(rarity); }

    // Each rarity's count, at least 1. What is missing to the amount goes to the first one; what is too much stays.
    std::vector<RarityChanceInfo> GetChanceInfos(int amount = 0) const;  // 0 means totalAmount
    // Only these share.
    std::vector<RarityChanceInfo> GetChanceInfos(const std::vector<RarityType>& requiredRarityTypes,
                                                 int amount = 0) const;
    static std::vector<RarityChanceInfo> GetChanceInfos(const std::vector<RarityChanceInfo>& chanceInfoList,
                                                        int amount);

    int totalAmount = 100;
    std::vector<RarityChanceInfo> chanceInfos{{RarityType::Common, 50},
                                              {RarityType::Rare, 25},
                                              {RarityType::Epic, 15},
                                              {RarityType::Legendary, 8},
                                              {RarityType::Eternal, 2}};
    std::vector<RarityChanceInfo> resultInfos;  // of the last draw
};
