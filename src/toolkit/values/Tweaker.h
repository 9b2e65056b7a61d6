#pragma once
#include "toolkit/values/PersistentFloat.h"
#include "ui/Widgets.h"

// A button that opens a menu of tweakable numbers and closes it again. The game goes on meanwhile.
class Tweaker : public Component {
public:
    static void Describe(Description& tweaker);
    void ShowMenu() { _menu->SetActive(true); }
    void CloseMenu() { _menu->SetActive(false); }

private:
    void OnWake() override { _menuButton->OnClickEvent.Add<&Tweaker::OnMenuButtonPressed>(this); }
    void OnStart() override;
    void OnMenuButtonPressed() { _menu->IsActiveInScene() ? CloseMenu() : ShowMenu(); }
    Ref<Button> _menuButton;
    Ref<SceneObject> _menu;
};

// One number on a slider. It begins at its default.
class TweakableDataUI : public Component {
public:
    static void Describe(Description& data);

private:
    void OnWake() override;
    void OnSliderUpdated();
    float SliderValue() const;
    Ref<PersistentFloat> _tweakableFloat;
    Ref<Slider> _slider;
    Ref<Label> _labelText, _dataText;
    float _snap = 0, _min = 0, _max = 1;  // snap 0: any value
};
