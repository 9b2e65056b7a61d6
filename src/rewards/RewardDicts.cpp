/*
 * Sums rewards up by kind and id and lists them again as entries. MergeDict adds through
 * AddToDict, so equal keys merge into one amount.
 */
#include "rewards/RewardDicts.h"
#include "toolkit/Counters.h"

void RewardDicts::Describe(Description& bundle) {
    bundle.Fields<&RewardDicts::normal, &RewardDicts::unit, &RewardDicts::commander>();
}

void AddToDict(Dictionary<int, int>& amounts, int key, int amount) { CountUp(amounts[key], amount); }

void RewardDicts::MergeDict(const RewardDicts& added) {
    // Pointers to members let one loop serve all three groups; a new group has to be added here,
    // in Describe and in Entries.
    for (const auto group : {&RewardDicts::normal, &RewardDicts::unit, &RewardDicts::commander})
        for (const auto& [key, amount] : added.*group) AddToDict(this->*group, key, amount);
}

std::vector<RewardItemBase> RewardDicts::Entries() const {
    std::vector<RewardItemBase> entries;
    // Currencies have no configuration id, so theirs is -1.
    for (const auto& [kind, amount] : normal) entries.push_back({static_cast<ResourceType>(kind), -1, amount});
    for (const auto& [id, cards] : unit) entries.push_back({ResourceType::Unit_Card, id, cards});
    for (const auto& [id, cards] : commander) entries.push_back({ResourceType::Commander_Card, id, cards});
    return entries;
}
