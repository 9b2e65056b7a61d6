#include "lobby/screens/settings/SettingMenuItem.h"
#include "render/Sprite.h"
#include "ui/Widgets.h"

void SettingMenuItem::Describe(Description& item) {
    using Self = SettingMenuItem;
    item.Required<&Self::button, &Self::ButtonIcon>();
    item.Fields<&Self::ItemType, &Self::Slider, &Self::_switch, &Self::EnableSprite, &Self::DisableSprite>();
}

void SettingMenuItem::OnStart() {
    SettingManager* settings = SettingManager::Instance();
    if (!settings) return;
    button->OnClickEvent.Add<&SettingMenuItem::OnButtonClicked>(this);
    if (_switch) _switch->OnChangeEvent.Add<&SettingMenuItem::OnButtonClicked>(this);
    if (Slider) Slider->OnChangeEvent.Add<&SettingMenuItem::OnValueChanged>(this);
    settings->OnChangeEvent.Add<&SettingMenuItem::UpdateUI>(this);
    UpdateUI();
}

void SettingMenuItem::OnButtonClicked() { SettingManager::Instance()->OnItemButtonClicked(ItemType); }
void SettingMenuItem::OnValueChanged(float value) { SettingManager::Instance()->UpdateValue(ItemType, value); }

void SettingMenuItem::UpdateUI() {
    const float value = SettingManager::Instance()->ValueOf(ItemType);
    if (Slider) Slider->Set(value, false);
    if (_switch) _switch->Set(value > 0, false);
    ButtonIcon->sprite = value > 0 ? EnableSprite : DisableSprite;
    Tweens::CompleteAll(button->Object());
    if (value < 0.1f || value > 0.9f) Tween::ShakeRotation(button->Object(), 15, 0.1f, 3).InRealTime();
}
