/*
 * Runs a menu of tweakable numbers, where each entry ties one slider to one stored float. An entry
 * sets itself up when it wakes; after that, slider changes go through OnSliderUpdated, which gives
 * the snapped number to both the text and the float.
 */
#include "toolkit/values/Tweaker.h"
#include "base/Numbers.h"
#include "toolkit/EZMath.h"

void Tweaker::Describe(Description& tweaker) { tweaker.Required<&Tweaker::_menuButton, &Tweaker::_menu>(); }

void Tweaker::OnStart() {  // what is in the menu wakes and takes its defaults
    ShowMenu();
    CloseMenu();
}

void TweakableDataUI::Describe(Description& data) {
    using Self = TweakableDataUI;
    data.Required<&Self::_tweakableFloat, &Self::_slider, &Self::_labelText, &Self::_dataText>();
    data.Fields<&Self::_snap, &Self::_min, &Self::_max>();
}

void TweakableDataUI::OnWake() {
    _labelText->text = _tweakableFloat->FileName();
    _slider->min = _min;
    _slider->max = _max;
    _tweakableFloat->ResetData();
    _slider->Set(_tweakableFloat->Value(), false);
    _slider->OnChangeEvent.Add<&TweakableDataUI::OnSliderUpdated>(this);
    // Called once by hand, so that text and float hold the snapped number before anyone moves the
    // slider.
    OnSliderUpdated();
}

float TweakableDataUI::SliderValue() const {
    return _snap == 0 ? _slider->Value() : EZMath::Snap(_slider->Value(), _snap);
}

void TweakableDataUI::OnSliderUpdated() {
    _dataText->text = FormatNumber(SliderValue(), "F2");
    _tweakableFloat->SetValue(SliderValue());
}
