#include "shop/ChestOffer.h"
#include "battle/campaign/LevelProgressManager.h"
#include "shop/ShopManager.h"

constexpr int FirstChapterWithoutFreeChest = 2;

static ChestOffer Priced(ShopResourceType type, float price) {
    return {type, price, ShopManager::IsAmountAvailable(type, price)};
}

ChestOffer ChestOffer::Of(const ShopProductData& chest) {
    const ChestOffer byKey = Priced(chest.priceType, chest.price);
    if (byKey.isAffordable) return byKey;
    const bool isNew = LevelProgressManager::Instance()->CurrentChapterIndex < FirstChapterWithoutFreeChest;
    if (isNew && chest.isFullFreeActive && ShopManager::FullFreeActive(chest.buttonId))
        return {.priceType = ShopResourceType::Free, .isAffordable = true};
    return Priced(chest.otherPriceType, static_cast<float>(ShopManager::WholePrice(chest.otherPrice)));
}
