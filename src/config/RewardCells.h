#pragma once
#include "base/Description.h"

// What can be paid and owned. Saved documents and tables hold the numbers.
enum class ResourceType {
    None,
    Coin_Gold,
    Coin_Silver,
    Gem_Purple,
    InGameCurrency,
    Key_Small,
    Key_Large,
    Dummy_Card,
    Unit_Card,
    Commander_Card,
    Box_Reward
};

enum class RarityType { None = -1, Common, Rare, Epic, Legendary, Eternal, Mythic };

// A general reward: "5:120" is 120 small keys, "8:12:3" three cards of unit 12.
struct RewardItemBase {
    static void Describe(Description& reward);
    static RewardItemBase Parse(std::string_view text);
    class Sprite* GetSprite() const;  // its icon, or none

    // Other folders know units and commanders; they say here how one looks.
    static inline class Sprite* (*UnitIcon)(int id) = [](int) -> class Sprite* { return nullptr; };
    static inline class Sprite* (*CommanderIcon)(int id) = [](int) -> class Sprite* { return nullptr; };

    ::ResourceType ResourceType = ::ResourceType::None;
    int Id = 0;      // of the unit, commander or box; -1 when none was written
    int Amount = 0;  // a box is opened once, whatever stands here
};

// What a stage pays: "1:300:1" is 300 gold for winners only.
struct RewardInfo {
    static void Describe(Description& reward);
    static RewardInfo Parse(std::string_view text);

    ::ResourceType ResourceType = ::ResourceType::None;
    int Amount = 0;  // of a won run
    bool IsOnlyWinReward = false;
};

// A share of unit cards: "2:10:3:40" deals 10 epic cards over at most 3 units, with a chance of 40 %.
struct ChestUnitReward {
    static void Describe(Description& reward);
    static ChestUnitReward Parse(std::string_view text);

    RarityType Rarity = RarityType::Common;
    int Amount = 0;
    int TypeCount = 0;
    int Chance = 0;  // only lists of chances read it
};
