#pragma once
#include "assets/Content.h"
#include "config/RewardCells.h"
#include "config/ShopResourceType.h"
#include "render/Sprite.h"
#include "roster/UnitRewardData.h"

// One thing that a product of the shop gives.
struct ShopInfo {
    static void Describe(Description& info);
    int Amount() const { return amount; }
    bool IsAmountHide() const;
    bool IsHeroCard() const { return resourceType == ShopResourceType::CommanderCard; }

    ShopResourceType resourceType = ShopResourceType::None;
    int amount = 0;
    Ref<Asset> resourceInfo;  // of commander cards: the commander
};

// One that was drawn and not authored, by a chest or for a daily offer: it may be cards of a unit.
struct ShopRewardInfo : ShopInfo {
    ShopRewardInfo() = default;
    ShopRewardInfo(const ShopInfo& info) : ShopInfo(info) {}
    explicit ShopRewardInfo(const UnitRewardData& cards);
    ::RarityType RarityType() const;  // of its unit; None without one
    Sprite* Icon() const;

    UnitRewardData unitRewardData;
    Ref<Sprite> icon;  // of what is no unit
};
