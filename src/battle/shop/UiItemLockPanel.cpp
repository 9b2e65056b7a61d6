#include "battle/shop/UiItemLockPanel.h"
#include "battle/shop/UIOptionItem.h"
#include "render/Renderer.h"
#include "store/Preferences.h"
#include "ui/Widgets.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/data/UnitData.h"

constexpr const char* LockPanelPopUpKey = "LOCK_PANEL_POPUP_KEY";

void UiItemLockPanel::Describe(Description& panel) {
    panel.Fields<&UiItemLockPanel::_popup, &UiItemLockPanel::_icon, &UiItemLockPanel::_lockButton>();
}
void UiItemLockPanel::OnStart() { _lockButton->OnClickEvent.Add<&UiItemLockPanel::OnLock>(this); }
bool UiItemLockPanel::IsLockPanelPopUpAvailable() { return !Preferences::Has(LockPanelPopUpKey); }

void UiItemLockPanel::Show(UIOptionItem& slot) {
    const PlacableItem* piece = slot.PlacableItem();
    if (!piece) return;
    _slot = slot;
    const auto* unit = piece->Get<UnitBase>();
    const auto* look = piece->Object().GetInChildren<SpriteRenderer>();
    if (unit) _icon->sprite = unit->UnitData()->Icon;
    else if (look) _icon->sprite = look->sprite;
    _popup->Show();
}

void UiItemLockPanel::OnLock() {
    if (!_slot) return;
    Preferences::SetInt(LockPanelPopUpKey, 1);
    _slot->OnLockButtonClick({this, [this](bool isSuccess) {
                                  if (isSuccess) _popup->Hide();
                              }});
}
