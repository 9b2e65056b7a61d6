#pragma once
#include "config/RewardCells.h"

// What an offer costs: coins of the run, gems, or an ad and nothing else.
struct InGameUnitPurchaseInfo {
    static void Describe(Description& info) {
        using Info = InGameUnitPurchaseInfo;
        info.Fields<&Info::ResourceType, &Info::Cost, &Info::IsLucky>();
    }
    bool IsForAd() const { return ResourceType == ::ResourceType::None; }
    bool IsForCoins() const { return ResourceType == ::ResourceType::InGameCurrency; }
    bool IsForGems() const { return ResourceType == ::ResourceType::Gem_Purple; }

    ::ResourceType ResourceType = ::ResourceType::None;
    int Cost = 0;
    bool IsLucky = false;  // it would have cost more
};
