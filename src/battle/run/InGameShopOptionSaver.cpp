#include "battle/run/InGameShopOptionSaver.h"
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
    offer.Fields<&Offer::id, &Offer::tailDirections, &Offer::level, &Offer::isLocked, &Offer::isLucky, &Offer::isDue,
                 &Offer::purchaseResourceType, &Offer::cost>();
}

void InGameShopOptionSaver::Load() {
    inGameShopOptionSaveItemInfos = SaveStore::Load<std::vector<InGameShopOptionSaveItemInfo>>(SavedRun::OffersKey);
    _reRollCount = std::clamp(SaveStore::Load<int>(SavedRun::RerollsKey), 0, MostSavedRerolls);
}

static InGameShopOptionSaveItemInfo OfferIn(const UIOptionItem& slot) {
    const PlacableItem* piece = slot.PlacableItem();
    if (!piece) return {.isDue = !UIOptionPanel::Instance()->IsOpen()};
    const auto* unit = piece->Get<UnitCommon>();
    const InGameUnitPurchaseInfo& price = *slot.PurchaseInfo();
    return {.id = piece->UniqueKey()->UniqueId(),
            .tailDirections = unit ? unit->GetTailDirections() : std::vector<Direction>{},
            .level = piece->MergableItem ? piece->MergableItem->Level() : 1,
            .isLocked = slot.IsLocked(),
            .isLucky = price.IsLucky,
            .purchaseResourceType = price.ResourceType,
            .cost = price.Cost};
}

void InGameShopOptionSaver::SaveShopOptionItems() {
    inGameShopOptionSaveItemInfos.clear();
    const auto slots = UIOptionPanel::Instance()->AllSlots();
    for (const UIOptionItem& slot : Living(slots)) inGameShopOptionSaveItemInfos.push_back(OfferIn(slot));
    SaveStore::Save(SavedRun::OffersKey, inGameShopOptionSaveItemInfos);
    _reRollCount = UIOptionPanel::Instance()->GetTotalReRollCount();
    SaveStore::Save(SavedRun::RerollsKey, _reRollCount);
}
