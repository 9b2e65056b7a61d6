#include "battle/run/InGameShopOptionSaver.h"
#include "battle/GameManager.h"
#include "battle/campaign/SavedRun.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "store/SaveStore.h"
#include "toolkit/UniqueKey.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"

constexpr int MostSavedRerolls = 100000;

void InGameShopOptionSaveItemInfo::Describe(Description& offer) {
    using Offer = InGameShopOptionSaveItemInfo;
    offer.Fields<&Offer::id, &Offer::tailDirections, &Offer::level, &Offer::isLocked, &Offer::isAdAvailable,
                 &Offer::purchaseResourceType, &Offer::cost>();
}

void InGameShopOptionSaver::Load() {
    inGameShopOptionSaveItemInfos = SaveStore::Load<std::vector<InGameShopOptionSaveItemInfo>>(SavedRun::OffersKey);
    _reRollCount = std::clamp(SaveStore::Load<int>(SavedRun::RerollsKey), 0, MostSavedRerolls);
}

static InGameShopOptionSaveItemInfo OfferIn(const UIOptionItem& slot) {
    const PlacableItem* piece = slot.PlacableItem();
    if (!piece) return {};
    const auto* unit = piece->Get<UnitCommon>();
    const InGameUnitPurchaseInfo& price = slot.GetInitialInGameUnitPurchaseInfo();
    return {.id = piece->UniqueKey->UniqueId(),
            .tailDirections = unit ? unit->GetTailDirections() : std::vector<Direction>{},
            .level = piece->MergableItem ? piece->MergableItem->Level() : 1,
            .isLocked = slot.IsLocked(),
            .isAdAvailable = price.IsAdAvailable,
            .purchaseResourceType = price.ResourceType,
            .cost = price.Cost};
}

void InGameShopOptionSaver::SaveShopOptionItems() {
    if (GameManager::IsInState(GameState::GameEnd)) return;
    inGameShopOptionSaveItemInfos.clear();
    for (const UIOptionItem& slot : Living(UIOptionPanel::Instance()->GetUIOptionItems()))
        inGameShopOptionSaveItemInfos.push_back(OfferIn(slot));
    SaveStore::Save(SavedRun::OffersKey, inGameShopOptionSaveItemInfos);
}

void InGameShopOptionSaver::SaveReRollCount() {
    if (GameManager::IsInState(GameState::GameEnd)) return;
    _reRollCount = UIOptionPanel::Instance()->GetTotalReRollCount();
    SaveStore::Save(SavedRun::RerollsKey, _reRollCount);
}
