#pragma once
#include "config/RewardCells.h"

// How an offer is paid: with the run's coins, with gems, or with an ad and nothing else.
struct InGameUnitPurchaseInfo {
    static void Describe(Description& info) {
        info.Fields<&InGameUnitPurchaseInfo::IsAdAvailable, &InGameUnitPurchaseInfo::ResourceType,
                    &InGameUnitPurchaseInfo::Cost>();
    }
    bool IsForAd() const { return IsAdAvailable && ResourceType == ::ResourceType::None && Cost == 0; }
    bool IsForCoins() const { return ResourceType == ::ResourceType::InGameCurrency; }
    bool IsForGems() const { return ResourceType == ::ResourceType::Gem_Purple; }

    bool IsAdAvailable = false;  // of an offer for coins: they fall short of it
    ::ResourceType ResourceType = ::ResourceType::None;
    int Cost = 0;
};
