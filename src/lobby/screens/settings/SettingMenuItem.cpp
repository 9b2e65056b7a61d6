#include "lobby/screens/settings/SettingMenuItem.h"
#include "assets/Template.h"
#include "render/Sprite.h"
#include "toolkit/audio/MusicManager.h"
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

void SettingMenuItem::OnButtonClicked() {
    SettingManager::Instance()->OnItemButtonClicked(ItemType);
    Tweens::CompleteAll(button->Object());
    Tween::ShakeRotation(button->Object(), 15, 0.1f, 3).InRealTime();
}

// Ears hear steps of loudness, so the slider shows the share of the full sound, and the settings keep its decibels: a
// slider in the middle is 6 dB below the top.
static float VolumeOf(float shown) { return 1 + AudioExtensions::ToLogarithmicVolume(shown) / 80; }
static float ShownOf(float volume) { return volume > 0 ? std::pow(10.f, 4 * (volume - 1)) : 0; }

void SettingMenuItem::OnValueChanged(float value) {
    SettingManager::Instance()->UpdateValue(ItemType, VolumeOf(value));
}

void SettingMenuItem::UpdateUI() {
    const float value = SettingManager::Instance()->ValueOf(ItemType);
    if (Slider) Slider->Set(ShownOf(value), false);
    if (_switch) _switch->Set(value > 0, false);
    ButtonIcon->sprite = value > 0 ? EnableSprite : DisableSprite;
}
