#include "services/EconomyTrackingManager.h"
#include "config/MasterConfig.h"
#include "core/EventDispatcher.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardEvents.h"
#include "toolkit/studio/StudioHelper.h"

static Transaction::ItemNameType GetItemNameType(ResourceType resourceType) {
    using enum Transaction::ItemNameType;
    switch (resourceType) {
    case ResourceType::Coin_Gold: return coin;
    case ResourceType::Gem_Purple: return gem;
    case ResourceType::Key_Small: return key_small;
    case ResourceType::Key_Large: return key_large;
    default: return none;
    }
}

static Transaction::CurrencyUsedType GetCurrencyUsedType(ResourceType resourceType,
                                                         Transaction::PlacementType placement) {
    using enum Transaction::CurrencyUsedType;
    using Transaction::PlacementType;
    if (placement == PlacementType::shop_buy_coin || placement == PlacementType::shop_buy_commander_card) return gem;
    if (placement == PlacementType::shop_buy_gem) return iap;
    switch (resourceType) {
    case ResourceType::Gem_Purple: return gem;
    case ResourceType::InGameCurrency: return in_game_currency;
    case ResourceType::Key_Small: return key_small;
    case ResourceType::Key_Large: return key_large;
    default: return none;
    }
}

void EconomyTrackingManager::OnWake() {
    EventDispatcher::Of<ResourceBookedEvent>().Add<&EconomyTrackingManager::OnBooked>(this);
}

void EconomyTrackingManager::OnBooked(const ResourceBookedEvent& booking) {
    Tracking(booking.amount, booking.isEarned, booking.type, booking.placement);
}

void EconomyTrackingManager::Tracking(int amount, bool isEarned, ResourceType resourceType,
                                      Transaction::PlacementType placement) {
    if (placement == Transaction::PlacementType::none) return;
    StudioHelper::OnItemTransaction.Raise(GetTransactionInfo(amount, isEarned, placement, resourceType));
}

Transaction::TransactionInfo EconomyTrackingManager::GetTransactionInfo(int amount, bool isEarned,
                                                                        Transaction::PlacementType placement,
                                                                        ResourceType resourceType) {
    using Transaction::ItemType, Transaction::TransactionType;
    if (resourceType == ResourceType::None) return {.itemType = ItemType::soft_currency};
    const CampaignPosition at = MasterConfig::CurrentPosition();
    return {.itemName = GetItemNameType(resourceType),
            .itemType = resourceType == ResourceType::Gem_Purple ? ItemType::hard_currency : ItemType::soft_currency,
            .nbUnits = static_cast<double>(amount),
            .transactionType = isEarned ? TransactionType::In : TransactionType::Out,
            .level = Text(at.ChapterIndex),
            .stage = Text(at.StageIndex),
            .currencyUsed = GetCurrencyUsedType(resourceType, placement),
            .balance = ResourceManager::GetRemainingAmount(resourceType),
            .placement = placement};
}
