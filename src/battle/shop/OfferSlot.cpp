#include "battle/shop/OfferSlot.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "ui/Widgets.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/data/UnitData.h"

constexpr float LiftSeconds = 0.1f;

void OfferSlot::Describe(Description& slot) { slot.Required<&OfferSlot::Cell, &OfferSlot::_card>(); }

OfferSlot* OfferSlot::Of(const class PlacableItem& piece) { return piece.Object().GetInParents<OfferSlot>(); }

void OfferSlot::Hold(class PlacableItem& piece, float delaySeconds) {
    _currentItem = piece;
    piece.MyCell = Cell;
    piece.CanBeDragged = piece.CanBePlaced = true;
    piece.OnSelectEvent.Add<&OfferSlot::OnSelect>(this);
    piece.OnUnSelectEvent.Add<&OfferSlot::OnUnselect>(this);
    piece.OnPrePlaceEvent.Add<&OfferSlot::OnItemPlace>(this);
    piece.OnMergeEvent.Add<&OfferSlot::OnItemPlace>(this);

    const auto* unit = piece.Get<UnitBase>();
    _card->Wear(Printed(unit ? unit->UnitData()->rarityType : RarityType::None));
    SceneObject& object = piece.Object();
    object.SetParent(Cell->Object());
    object.position = {};
    object.rotation = {};
    object.scale = {0.5f, 0.5f, 0.5f};
    Tween::Scale(object, 1, 0.2f)
        .After(delaySeconds)
        .Along(OutBack.By(3))
        .OnStart(&object, [&object] { object.SetActive(true); })
        .Then(&object, [&object] {
            if (auto* spawned = object.Get<UnitBase>()) spawned->OnSpawn();
        });
}

void OfferSlot::LetGo() {
    _card->Wear(Printed(RarityType::None));
    const Ref<class PlacableItem> piece = std::exchange(_currentItem, nullptr);
    if (!piece) return;
    piece->OnSelectEvent.Remove<&OfferSlot::OnSelect>(this);
    piece->OnUnSelectEvent.Remove<&OfferSlot::OnUnselect>(this);
    piece->OnPrePlaceEvent.Remove<&OfferSlot::OnItemPlace>(this);
    piece->OnMergeEvent.Remove<&OfferSlot::OnItemPlace>(this);
}

void OfferSlot::Discard() {
    if (_currentItem) Destroy(_currentItem->Object());
    LetGo();  // it may still hang on the finger
}

// In the air it is as large as on the board.
void OfferSlot::OnSelect() {
    Tweens::CompleteAll(_currentItem->Object());
    Tween::Scale(_currentItem->Object(), 1 / Cell->Object().WorldScale().x, LiftSeconds);
}

void OfferSlot::OnUnselect() { Tween::Scale(_currentItem->Object(), 1, LiftSeconds); }

void OfferSlot::OnItemPlace() {
    class PlacableItem& piece = *_currentItem;
    LetGo();
    const auto& board = *GridManager::Instance();
    piece.Object().SetParentKeepingPlace(piece.IsBouncer() ? *board.BouncerHolder : *board.UnitHolder);
    Tween::Scale(piece.Object(), 1, LiftSeconds);
    piece.OnPurchase();
    OnTaken(piece);
}
