#include "shop/ShopData.h"
#include "config/SharedAsset.h"
#include "rewards/RewardManager.h"
#include "toolkit/Texts.h"

std::string LowerCaseName(ShopButtonId id) { return LowerCase(ToNode(id).text); }

void ShopProductData::Describe(Description& product) {
    product.Fields<&ShopProductData::buttonId, &ShopProductData::productNameKey, &ShopProductData::productNameKeyNew,
                   &ShopProductData::priceType, &ShopProductData::price, &ShopProductData::otherPriceType,
                   &ShopProductData::otherPrice, &ShopProductData::isFullFreeActive, &ShopProductData::rewards,
                   &ShopProductData::spawnAmount, &ShopProductData::icon, &ShopProductData::iconNew>();
}

void ShopProductData::OnLoad() {
    const auto grants = [](const ShopInfo& reward) {
        return reward.resourceType == ShopResourceType::NoAds || RewardManager::Grants(reward);
    };
    if (rewards.empty() || !std::ranges::all_of(rewards, grants)) Log::Error(path, ": a reward would grant nothing");
}

std::string ShopProductData::ProductName() const {
    return Translated(productNameKeyNew.empty() ? productNameKey : productNameKeyNew);
}

void ShopResourceInfo::Describe(Description& info) { info.Fields<&ShopResourceInfo::type, &ShopResourceInfo::icon>(); }

void ShopData::Describe(Description& data) { data.Fields<&ShopData::resourceInfos, &ShopData::productInfos>(); }

ShopData& ShopData::Instance() { return *ShopConfigData::Instance().shopData; }

Sprite* ShopData::GetResourceIcon(ShopResourceType type) const {
    for (const ShopResourceInfo& info : resourceInfos)
        if (info.type == type) return info.icon;
    return nullptr;
}

ShopProductData* ShopData::GetProductData(ShopButtonId id) const {
    for (ShopProductData& product : Living(productInfos))
        if (product.buttonId == id) return &product;
    return nullptr;
}

void DailyOfferShopData::Describe(Description& data) {
    data.Fields<&DailyOfferShopData::coinIcon, &DailyOfferShopData::gemIcon>();
}

void ShopConfigData::Describe(Description& data) {
    data.Fields<&ShopConfigData::shopData, &ShopConfigData::dailyOfferShopData>();
}

ShopConfigData& ShopConfigData::Instance() { return SharedAsset<ShopConfigData>("shop/ShopConfigData"); }
