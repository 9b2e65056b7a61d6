#include "battle/PlacementSystem.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/board/RecycleBin.h"
#include "battle/shop/OfferSlot.h"
#include "config/RewardCells.h"
#include "input/Pointer.h"
#include "lobby/ui/ToastNotification.h"
#include "physics/Collider.h"
#include "render/Camera.h"
#include "render/Display.h"
#include "render/Renderer.h"
#include "services/AdsSelfManager.h"
#include "shop/GemShop.h"
#include "shop/PackageTriggerSystem.h"
#include "shop/ui/Refusal.h"
#include "toolkit/Texts.h"
#include "toolkit/screen/Buttons.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"

constexpr float FollowSpeed = 25;  // shares of the way to the finger in a second

void PlacementSystem::Describe(Description& system) {
    system.Fields<&PlacementSystem::_overlay, &PlacementSystem::_dragOffset, &PlacementSystem::_minDragDistance,
                  &PlacementSystem::_touchSFX, &PlacementSystem::_liftSFX>();
}

void PlacementSystem::OnStart() {
    GameManager::OnGameStateChangeEvent.Add<&PlacementSystem::OnGameStateChange>(this);
    GameManager::OnGameEndEvent.Add<&PlacementSystem::OnGameEnd>(this);
    Display::OnAwayEvent.Add<&PlacementSystem::CancelDrag>(this);  // no pause does it on the idle board
    GemShop::OnPopUpPanelHideEvent.Add<&PlacementSystem::OnPopUpPanelHide>(this);
    if (auto* time = TimeManager::Instance()) time->OnGamePausedEvent.Add<&PlacementSystem::OnGamePaused>(this);
}

void PlacementSystem::OnGameStateChange(GameState state) { UpdateDragEnabled(state == GameState::Shop); }

void PlacementSystem::UpdateDragEnabled(bool isEnabled) {
    _hasDragControl = isEnabled;
    if (!_hasDragControl) CancelDrag();
}

void PlacementSystem::OnGameEnd() {
    SetInputState(false);
    _hasDragControl = false;
}

void PlacementSystem::OnGamePaused(bool isPaused) {
    SetInputState(!isPaused && !GameManager::IsInState(GameState::GameEnd));
}

void PlacementSystem::SetInputState(bool state) {
    _hasControl = state;
    if (!state) CancelDrag();
}

void PlacementSystem::AllowOnly(PlacableItem* item, Cell* cell) {
    CancelDrag();
    _onlyDrag = {item, cell};
}

Vector PlacementSystem::GetTouchPoint(float offset) const {
    const Vector place = Camera::Main()->ToWorld(Pointer::Position());
    return {place.x, place.y + offset};
}

float PlacementSystem::DragOffset() const { return Pointer::IsFinger() ? _dragOffset : 0; }

void PlacementSystem::SetOverlayState(bool state) {
    if (!_overlay) return;
    Tweens::CompleteAll(*_overlay);
    Tween::To<&SpriteRenderer::colour>(*_overlay, _overlay->colour.WithAlpha(state ? 0.5f : 0), 0.3f);
}

static Vector PointerShare() { return {Pointer::Position().x / ScreenSize.x, Pointer::Position().y / ScreenSize.y}; }

void PlacementSystem::OnFrame() {
    if (!_hasControl) return;
    if (Pointer::WentDown() && !Pointer::IsOnInterface()) Press();
    if (_currentPlacableItem && (Pointer::IsDown() || Pointer::WentUp())) Drag();
    if (Pointer::WentUp()) Release();
}

void PlacementSystem::Press() {
    _touchStartPoint = PointerShare();
    const Collider* touched = Physics::At(GetTouchPoint(0), {_placableLayer});
    PlacableItem* item = touched ? touched->Get<PlacableItem>() : nullptr;
    _currentPlacableItem = _onlyDrag && _onlyDrag->item != item ? nullptr : item;
    if (!_currentPlacableItem) return;
    item->GiveWay();
    Emit(_touchSFX);
}

Cell* PlacementSystem::CellAt(float offset) const {
    const Collider* touched = Physics::At(GetTouchPoint(offset), {_cellLayer});
    return touched ? touched->Get<Cell>() : nullptr;
}

void PlacementSystem::Drag() {
    const bool isFar = _isDragging || (PointerShare() - _touchStartPoint).Length() >= _minDragDistance;
    if (!_hasDragControl || !isFar || !_currentPlacableItem->CanBeDragged) return;
    if (!_isDragging) {
        _isDragging = true;
        _currentPlacableItem->OnSelect();
        Emit(_liftSFX);
        SetOverlayState(true);
        OnSelectPlacableItemEvent.Raise(*_currentPlacableItem);
    }
    FollowFinger();
}

void PlacementSystem::FollowFinger() {
    const Vector place = GetTouchPoint(DragOffset());
    SceneObject& piece = _currentPlacableItem->Object();
    piece.SetWorldPosition(Mixed(piece.WorldPosition(), place, std::min(Time::Step() * FollowSpeed, 1.f)));
    FindTarget();
    if (_onlyDrag) return;
    if (auto* bin = RecycleBin::Instance()) IsInRecycleBin() ? bin->OnPointerEnter() : bin->OnPointerExit();
}

// Beyond the board the last cell stays the target. A learner may bring either the piece or his finger onto his cell.
void PlacementSystem::FindTarget() {
    Cell* cell = CellAt(DragOffset());
    if (_onlyDrag) Highlight(cell == _onlyDrag->cell || CellAt(0) == _onlyDrag->cell ? _onlyDrag->cell.Get() : nullptr);
    else if (cell) Highlight(cell->IsPlacable ? cell : nullptr);
}

bool PlacementSystem::IsInRecycleBin() const { return Physics::At(GetTouchPoint(DragOffset()), {_recycleBinLayer}); }

void PlacementSystem::Highlight(Cell* cell) {
    if (cell == _highlightedCell) return;
    if (_highlightedCell) _highlightedCell->ToggleHighlight(false);
    _highlightedCell = cell;
    if (cell) cell->ToggleHighlight(true);
}

void PlacementSystem::Release() {
    const Ref<PlacableItem> item = std::exchange(_currentPlacableItem, nullptr);
    const bool wasDragged = std::exchange(_isDragging, false);
    if (item && wasDragged) Drop(*item);
    else if (item && (PointerShare() - _touchStartPoint).Length() < _minDragDistance)
        OnTapPlacableItemEvent.Raise(*item);
    Highlight(nullptr);
}

void PlacementSystem::Drop(PlacableItem& item) {
    OnUnSelectPlacableItemEvent.Raise(item);
    if (item.Object().IsDying()) return SetOverlayState(false);  // sold
    if (!item.CanBePlaced || !_highlightedCell) return Refuse(item);

    Cell& cell = *_highlightedCell;
    CellBlock* other = cell.CellBlock;
    if (other && other->MergableItem && item.MergableItem && other->MergableItem->IsMergable(*item.MergableItem))
        MergePlacableItem(*other->MergableItem, item);
    else if (other && cell.IsOccupied) Swap(item, *other, cell);
    else PlacePlacableItem(item, cell);
}

void PlacementSystem::Swap(PlacableItem& item, CellBlock& other, Cell& cell) {
    const Ref<Cell> former = item.MyCell;
    if (!former || former->NeighborCells.empty()) {  // back into its slot of the shop
        Explain(item.Object(), TextKey("toast.only.twins.merge"));
        return FlyBack(item);
    }
    SetOverlayState(false);
    item.OnPlaceOnCell(cell);
    other.OnPlaceOnCell(*former);
}

void PlacementSystem::Refuse(PlacableItem& item) {
    const Cell* cell = CellAt(DragOffset());
    const CellBlock* obstacle = cell ? cell->CellBlock.Get() : nullptr;
    if (item.CanBePlaced && obstacle && obstacle->blockType == BlockType::Other)
        Explain(obstacle->Object(), obstacle->Hint);
    else ShakeHead(item.Object());
    if (!item.CanBePlaced) RefuseForShortage(ResourceType::InGameCurrency);
    FlyBack(item);
}

void PlacementSystem::Explain(SceneObject& refuser, const std::string& hint) {
    ShakeHead(refuser);
    if (auto* toasts = ToastNotificationManager::Instance()) toasts->ShowToast(Translated(hint), 3);
}

void PlacementSystem::FlyBack(PlacableItem& item) {
    item.OnUnselect();
    SetOverlayState(false);
    if (item.IsPurchased) GridManager::Instance()->OnGridUpdate();  // updates meanwhile did without it
}

void PlacementSystem::CancelDrag() {
    const Ref<PlacableItem> item = std::exchange(_currentPlacableItem, nullptr);
    Highlight(nullptr);
    if (!std::exchange(_isDragging, false) || !item) return;
    if (auto* bin = RecycleBin::Instance()) bin->OnPointerExit();  // or it would buy the piece
    OnUnSelectPlacableItemEvent.Raise(*item);
    FlyBack(*item);
}

void PlacementSystem::PlacePlacableItem(PlacableItem& item, Cell& cell) {
    Settle(item, [cell = Ref(cell)](PlacableItem& settled) {
        if (cell && !cell->IsOccupied) settled.OnPlaceOnCell(*cell);
        else settled.OnUnselect();
    });
}

void PlacementSystem::MergePlacableItem(MergableItem& existingItem, PlacableItem& draggingItem) {
    Settle(draggingItem, [existing = Ref(existingItem)](PlacableItem& settled) {
        if (existing && existing->IsMergable(*settled.MergableItem)) existing->Merge(settled);
        else settled.OnUnselect();
    });
}

// An offered piece may first ask for an ad, or for more gems than there are. The board may change meanwhile.
void PlacementSystem::Settle(PlacableItem& item, std::function<void(PlacableItem&)> place) {
    const OfferSlot* offer = OfferSlot::Of(item);
    if (offer && offer->IsPlaceThroughRvPossible()) {
        const auto onAnswer = [this, item = Ref(item), place = std::move(place)](bool isSuccess) {
            if (item && isSuccess && _hasDragControl) place(*item);
            else if (item) item->OnUnselect();
            SetOverlayState(false);
        };
        AdsSelfManager::Instance().ShowAds(AdType::REWARDED, {this, onAnswer}, GameEventManager::_place_item_with_rv);
    } else if (offer && offer->IsShortOfGems()) {
        purchasePlaceableItem = item;
        PackageTriggerSystem::Instance().OnResourceShortage(ResourceType::Gem_Purple);
        GemShop::Open();
    } else {
        place(item);
        SetOverlayState(false);
    }
}

void PlacementSystem::OnPopUpPanelHide() {
    if (const Ref<PlacableItem> item = std::exchange(purchasePlaceableItem, nullptr)) FlyBack(*item);
}
