#pragma once
#include "config/ShopResourceType.h"

class ShopProductData;

// What a chest of the shop costs the player just now: a key; without one nothing, once, as long as he is new; else
// gems.
struct ChestOffer {
    static ChestOffer Of(const ShopProductData& chest);
    bool IsFree() const { return priceType == ShopResourceType::Free; }

    ShopResourceType priceType = ShopResourceType::None;
    float price = 0;
    bool isAffordable = false;
};
