#pragma once
#include "roster/UnitDataManager.h"

// Where a unit stands on the way to its next level.
struct UnitUpgrade {
    static UnitUpgrade Of(const UnitData& unit);
    bool IsForSale() const { return isUnlocked && !isAtCap; }
    bool HasCards() const { return cards >= cost.cards; }
    bool IsReady() const { return IsForSale() && HasCards() && hasGold; }
    float CardShare() const;  // of those that it takes

    // Both pay first and then raise the level. Whoever lacks the gold for one level may be offered some.
    struct Bought {
        int levels = 0, playerExp = 0;
    };
    static Bought BuyOne(UnitData& unit);
    static Bought BuyAll(UnitData& unit);  // that gold, cards and the cap allow

    bool isUnlocked = false;
    bool isAtCap = false;  // or no price is known
    bool hasGold = false;
    int level = 0, cards = 0;
    ResourceType currency = ResourceType::Coin_Gold;
    UnitLevelCost cost;
    int playerExp = 0;  // that the player would earn
};
