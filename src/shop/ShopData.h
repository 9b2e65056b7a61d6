#pragma once
#include "base/Mention.h"
#include "shop/ShopInfo.h"

// A product's place in the shop. Its name in small letters stands in saved keys, ad placements and analytics.
enum class ShopButtonId {
    None,
    StackOfCoins,
    BagOfCoins,
    ChestOfCoins,
    StackOfGems,
    BagOfGems,
    ChestOfGems,
    NormalChestBox,
    EpicChestBox,
    SpecialCoin,
    MonkCommanderCard,
    MechanicCommanderCard,
    CyborgCommanderCard,
};
std::string LowerCaseName(ShopButtonId id);

// Something that the shop sells.
class ShopProductData : public Asset {
public:
    static void Describe(Description& product);
    const ShopInfo* Reward() const { return rewards.empty() ? nullptr : &rewards.front(); }
    std::string ProductName() const;
    Sprite* Icon() const { return iconNew ? iconNew : icon; }

    ShopButtonId buttonId = ShopButtonId::None;
    TextName productNameKey, productNameKeyNew;  // the second wins when it is set
    ShopResourceType priceType = ShopResourceType::None;
    float price = 0;
    ShopResourceType otherPriceType = ShopResourceType::None;  // chests can be had in two ways
    float otherPrice = 0;
    bool isFullFreeActive = false;  // a new player has it once for nothing
    std::vector<ShopInfo> rewards;
    int spawnAmount = 0;  // icons that fly to their counter
    Ref<Sprite> icon, iconNew;

private:
    void OnLoad() override;
};

// The picture of one kind of price or reward.
struct ShopResourceInfo {
    static void Describe(Description& info);
    ShopResourceType type = ShopResourceType::None;
    Ref<Sprite> icon;
};

// All that the shop sells. Remote values may change prices and amounts when the game starts.
class ShopData : public Asset {
public:
    static void Describe(Description& data);
    static ShopData& Instance();
    Sprite* GetResourceIcon(ShopResourceType type) const;
    ShopProductData* GetProductData(ShopButtonId id) const;

    std::vector<ShopResourceInfo> resourceInfos;
    std::vector<Ref<ShopProductData>> productInfos;
};

// The pictures of daily offers that are no cards.
class DailyOfferShopData : public Asset {
public:
    static void Describe(Description& data);
    Ref<Sprite> coinIcon, gemIcon;
};

// Where the shop's content is found.
class ShopConfigData : public Asset {
public:
    static void Describe(Description& data);
    static ShopConfigData& Instance();

    Ref<ShopData> shopData;
    Ref<DailyOfferShopData> dailyOfferShopData;
};
