#pragma once
#include "base/Dictionary.h"
#include "config/RewardCells.h"

// A bundle of rewards, summed up. Entries keep the order in which they first came; so do grants and shows.
struct RewardDicts {
    static void Describe(Description& bundle);
    void MergeDict(const RewardDicts& added);
    bool IsEmpty() const { return normal.IsEmpty() && unit.IsEmpty() && commander.IsEmpty(); }
    std::vector<RewardItemBase> Entries() const;  // currencies, then units' cards, then commanders' cards
    friend bool operator==(const RewardDicts&, const RewardDicts&) = default;

    Dictionary<int, int> normal;           // amounts by ResourceType
    Dictionary<int, int> unit, commander;  // cards by configuration id
};

void AddToDict(Dictionary<int, int>& amounts, int key, int amount);  // stops at the largest whole number
