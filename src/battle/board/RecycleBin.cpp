#include "battle/board/RecycleBin.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/PlacementSystem.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/shop/GameplayTutorialManager.h"
#include "battle/shop/InGameShopConfig.h"
#include "lobby/ui/ToastNotification.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Canvas.h"
#include "ui/Graphic.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

void RecycleBin::Describe(Description& bin) {
    bin.Fields<&RecycleBin::_trashImage, &RecycleBin::_pricePanelCanvasGroup, &RecycleBin::_priceText,
               &RecycleBin::_sellSFX, &RecycleBin::_offset>();
}

void RecycleBin::OnStart() {
    _returnValuePercentage = InGameShopConfig::Instance().RecycleReturnValuePercent;
    _size = Object().scale;
    Object().scale = {};
    SetPricePanelVisibility(false);
    GameManager::OnShopShowEvent.Add<&RecycleBin::OnIngameShow>(this);
    auto& placement = *PlacementSystem::Instance();
    placement.OnSelectPlacableItemEvent.Add<&RecycleBin::OnSelectPlacableItem>(this);
    placement.OnUnSelectPlacableItemEvent.Add<&RecycleBin::OnUnselectPlacableItem>(this);
}

void RecycleBin::OnIngameShow() {
    const GridManager& board = *GridManager::Instance();
    Object().SetWorldPosition(board.Grid.front().back()->WorldPosition() + _offset);
    Tweens::KillAll(Object());
    Object().scale = {};
    Tween::Scale(Object(), _size, 0.2f).Along(OutBack.By(2)).After(1);
}

void RecycleBin::OnSelectPlacableItem(PlacableItem& item) {
    _currentItem = item;
    if (!item.IsPurchased) return;
    const int value = item.DiscountedPrice() * (item.MergableItem ? item.MergableItem->Level() : 1);
    _currentValue = static_cast<int>(_returnValuePercentage * static_cast<float>(value));
    SetPricePanelVisibility(true);
}

void RecycleBin::OnPointerEnter() {
    if (_currentItem && _currentItem->IsPurchased) SetHighlight(true);
}
void RecycleBin::OnPointerExit() { SetHighlight(false); }

void RecycleBin::SetHighlight(bool state) {
    if (_isHighlighted == state) return;
    _isHighlighted = state;
    Tweens::CompleteAll(*_trashImage);
    Tween::To<&Image::colour>(*_trashImage, state ? Colour{1, 0, 0, 1} : White, 0.2f);
}

void RecycleBin::OnUnselectPlacableItem(PlacableItem& item) {
    SetPricePanelVisibility(false);
    const auto* unit = item.Get<UnitCommon>();
    if (_isHighlighted && (!unit || unit->UnitData->CanBeRecycled())) Sell(item);
    SetHighlight(false);
    _currentItem = nullptr;
}

void RecycleBin::Sell(PlacableItem& item) {
    if (GameplayTutorialManager::IsLastTower(item)) {
        if (auto* toasts = ToastNotificationManager::Instance()) toasts->ShowToast(Translated("toast.last.tower"), 2);
        return;
    }
    Destroy(item.Object());
    Emit(_sellSFX);
    CoinManager::Instance()->FlyCoin(&_trashImage->Object(), static_cast<float>(_currentValue), 5, 100, 1);
    GridManager::Instance()->OnGridUpdate();
}

void RecycleBin::SetPricePanelVisibility(bool state) {
    SceneObject& image = _trashImage->Object();
    Tweens::CompleteAll(image);
    Tween::MoveLocal(image, {0, state ? 40.f : 0}, 0.2f);
    Tween::PunchRotation(image, 5, 0.2f);
    VNTExtension::ToggleCanvasGroup(*_pricePanelCanvasGroup, state, 0.1f);
    _priceText->text = VNTExtension::ToStringShort(_currentValue);
}
