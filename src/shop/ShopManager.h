#pragma once
#include "config/RewardCells.h"
#include "config/ShopResourceType.h"
#include "core/Singletons.h"

// The shop's till.
class ShopManager : public Singleton<ShopManager> {
public:
    static ResourceType GetResourceType(ShopResourceType type);  // None for what is no currency
    static bool IsAmountAvailable(ShopResourceType priceType, float amount);
};
