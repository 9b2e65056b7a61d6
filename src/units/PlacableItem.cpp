#include "units/PlacableItem.h"
#include "base/Numbers.h"
#include "battle/PlacementSystem.h"
#include "battle/board/Cell.h"
#include "render/Renderer.h"
#include "toolkit/Signal.h"
#include "units/MergableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void PlacableItem::Describe(Description& item) {
    CellBlock::Describe(item);
    item.Fields<&PlacableItem::Price, &PlacableItem::DiscountPercent, &PlacableItem::CanBeDragged,
                &PlacableItem::CanBePlaced, &PlacableItem::OnPlace, &PlacableItem::_placeVfx,
                &PlacableItem::_mergableVfx, &PlacableItem::_audioPlace>();
}

void PlacableItem::OnStart() {
    auto* placement = PlacementSystem::Instance();
    if (!placement) return;
    placement->OnSelectPlacableItemEvent.Add<&PlacableItem::OnSelectPlacableItem>(this);
    placement->OnUnSelectPlacableItemEvent.Add<&PlacableItem::OnUnselectPlacableItem>(this);
}

void PlacableItem::OnDestroy() {
    if (MyCell && MyCell->CellBlock == this) MyCell->RemovePlacalbeItem();
    CellBlock::OnDestroy();
}

void PlacableItem::Equip(const std::vector<Direction>& tails, int mergeLevel, bool isOffline) {
    if (auto* unit = Get<UnitBase>()) {
        unit->InitializePriceAndDamage(isOffline);
        for (const Direction tail : tails) unit->AddTailInDirection(tail);
    }
    if (mergeLevel > 1 && MergableItem) MergableItem->SetLevel(std::min(mergeLevel, MergableItem::TopLevel));
}

const UniqueKey* PlacableItem::UniqueKey() const {
    const auto* unit = Get<UnitCommon>();
    return unit && unit->UnitData ? unit->UnitData->UniqueKey.Get() : _uniqueKey.Get();
}

void PlacableItem::OnPlaceOnCell(Cell& cell) {
    CellBlock::OnPlaceOnCell(cell);
    Emit(_audioPlace);
    if (_placeVfx) _placeVfx->Play();
    OnPlace.Raise(cell);
}

void PlacableItem::OnSelectPlacableItem(PlacableItem& selectedItem) {
    SetMergableVFXState(IsPurchased && &selectedItem != this && MergableItem && selectedItem.MergableItem &&
                        MergableItem->IsMergable(*selectedItem.MergableItem));
}

void PlacableItem::SetMergableVFXState(bool state) {
    if (_mergableVfx) state ? _mergableVfx->Play() : _mergableVfx->Stop();
}

int PlacableItem::GetDiscountPrice(int currentPrice) const {
    const auto price = static_cast<float>(currentPrice);
    return ToInt(price - std::clamp(DiscountPercent / 100 * price, 0.f, price));
}
