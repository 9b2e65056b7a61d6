#include "battle/shop/UIOptionItem.h"
#include "rewards/ResourceManager.h"

bool UIOptionItem::HasEnoughGemForPurchase() const {
    return IsPlaceThroughGemPossible() && ResourceManager::Instance()->GetRemainingAmount(ResourceType::Gem_Purple) >= _currentPrice;
}
