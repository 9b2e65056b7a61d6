#pragma once
#include "lobby/SettingManager.h"

// One line of the settings: a button that switches it off and on, and a slider or a switch that shows how it stands.
class SettingMenuItem : public Component {
public:
    static void Describe(Description& item);

private:
    void OnStart() override;
    void OnButtonClicked();
    void OnValueChanged(float value);
    void UpdateUI();

    SettingItemType ItemType = SettingItemType::NONE;
    Ref<class Button> button;
    Ref<class Slider> Slider;
    Ref<class Toggle> _switch;
    Ref<class Image> ButtonIcon;
    Ref<class Sprite> EnableSprite, DisableSprite;
};
