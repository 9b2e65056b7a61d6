#include "shop/ShopInfo.h"
#include "units/data/UnitData.h"

void ShopInfo::Describe(Description& info) {
    info.Fields<&ShopInfo::resourceType, &ShopInfo::amount, &ShopInfo::resourceInfo>();
}

bool ShopInfo::IsAmountHide() const {
    return resourceType == ShopResourceType::NoAds || resourceType == ShopResourceType::NoAds24Hours;
}

ShopRewardInfo::ShopRewardInfo(const UnitRewardData& cards)
    : ShopInfo{.resourceType = ShopResourceType::UnitCard, .amount = cards.amount}, unitRewardData(cards) {}

RarityType ShopRewardInfo::RarityType() const {
    return unitRewardData.unitData ? unitRewardData.unitData->rarityType : ::RarityType::None;
}

Sprite* ShopRewardInfo::Icon() const {
    const UnitData* unit = unitRewardData.unitData;
    return unit && unit->Icon ? unit->Icon : icon;
}
