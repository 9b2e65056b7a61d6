#include "shop/ShopManager.h"
#include "rewards/ResourceManager.h"

ResourceType ShopManager::GetResourceType(ShopResourceType type) {
    switch (type) {
    case ShopResourceType::Gems: return ResourceType::Gem_Purple;
    case ShopResourceType::Coin: return ResourceType::Coin_Gold;
    case ShopResourceType::KeyNormalChest: return ResourceType::Key_Small;
    case ShopResourceType::KeyEpicChest: return ResourceType::Key_Large;
    default: return ResourceType::None;
    }
}

bool ShopManager::IsAmountAvailable(ShopResourceType priceType, float amount) {
    if (priceType == ShopResourceType::Cash) return false;
    return static_cast<double>(amount) <= ResourceManager::GetRemainingAmount(GetResourceType(priceType));
}
