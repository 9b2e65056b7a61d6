/*
 * Runs the effects and blockers that lie over other screens. The plain fades and the flash go
 * through FadeTo and share one image and one tween, so a new one ends the one before; the circular
 * ones are passed on to UITransition. A failed CheckInternet raises the overlay and the panel;
 * HideNoInternetPanel closes the panel and checks again, round and round until there is a network
 * or GiveUpOnInternet clears both.
 */
#include "toolkit/screen/CommonStuffs.h"
#include "platform/Device.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/screen/UIFocus.h"
#include "toolkit/screen/UITransition.h"

void CommonMsgPanel::Describe(Description& panel) {
    panel.Required<&CommonMsgPanel::_popup, &CommonMsgPanel::_title, &CommonMsgPanel::_msg, &CommonMsgPanel::_button>();
}

void CommonMsgPanel::OnWake() { _button->OnClickEvent.Add<&CommonMsgPanel::OnButton>(this); }

void CommonMsgPanel::Show(const std::string& title, const std::string& msg, const std::string& btnTxt,
                          Callback<> onClick) {
    _popup->Show();
    _title->text = title;
    _msg->text = msg;
    _button->label->text = btnTxt;
    _onClick = std::move(onClick);
}

void CommonMsgPanel::OnButton() {
    // Hidden before the callback runs, so that a callback which shows the panel again isn't
    // undone.
    Hide();
    // Emptied before the call: a new callback that is given to Show from inside stays, and the old
    // one can't run twice.
    std::exchange(_onClick, {})();
}

void CommonStuffs::Describe(Description& stuffs) {
    using Self = CommonStuffs;
    stuffs.Required<&Self::UIFocus, &Self::UITransition, &Self::CommonMsg, &Self::_fadeImg, &Self::_vignetteImg,
                    &Self::_processingOverlay, &Self::_noInternetPanel, &Self::_handUI>();
    stuffs.Operations<&Self::HideNoInternetPanel, &Self::GiveUpOnInternet>();
}

Tween CommonStuffs::FadeTo(float alpha, Colour from, float duration, float delay) {
    _fadeTween.Kill();
    // Set at once, not after the delay: a FadeOut with a delay of 1 keeps the screen covered for
    // that second.
    _fadeImg->colour = from;
    return _fadeTween =
               Tween::To<&Image::colour>(*_fadeImg, from.WithAlpha(alpha), duration).Along(Linear).After(delay);
}
Tween CommonStuffs::FadeIn(Colour fadeColor, float duration, float delay) {
    return FadeTo(1, fadeColor.WithAlpha(0), duration, delay).InRealTime();
}
Tween CommonStuffs::FadeOut(Colour fadeColor, float duration, float delay) {
    return FadeTo(0, fadeColor.WithAlpha(1), duration, delay);
}
Tween CommonStuffs::Flash(Colour color, float delay, float duration, int repeat) {
    OnFlashEvent.Raise();
    return FadeTo(0, color, duration, delay).InRealTime().Times(repeat);
}

void CommonStuffs::FadeVignette(float alpha, float duration) {
    // Also drops the switching off that an earlier fade to 0 has pending, which would hide the
    // vignette during this one.
    Tweens::KillAll(*_vignetteImg);
    _vignetteImg->Object().SetActive(true);
    Tween fade = Tween::To<&Vignette::colour>(*_vignetteImg, _vignetteImg->colour.WithAlpha(alpha), duration);
    if (alpha == 0) fade.Then(this, [this] { _vignetteImg->Object().SetActive(false); });
}

Tween CommonStuffs::FadeInCircular(float duration, float delay) { return UITransition->FadeIn(duration, delay); }
Tween CommonStuffs::FadeOutCircular(float duration, float delay) { return UITransition->FadeOut(duration, delay); }

void CommonStuffs::ShowProcessingOverlay(bool state) {
    VNTExtension::ToggleCanvasGroup(*_processingOverlay, state);
    if (state) _processingOverlay->Object().SetActive(true);  // at once: it covers what is tapped next
}

bool CommonStuffs::CheckInternet() {
    const bool isConnected = Device::network != Device::Network::None;
    // Works both ways: a network that is found on a retry takes the overlay off again.
    ShowProcessingOverlay(!isConnected);
    if (!isConnected) ShowNoInternetPanel();
    return isConnected;
}

void CommonStuffs::HideNoInternetPanel() {
    _noInternetPanel->Hide();
    // The overlay stays up during this pause, so it still covers the screen between two tries.
    AfterReal(0.2f, [this] { CheckInternet(); });
}

void CommonStuffs::GiveUpOnInternet() {
    _noInternetPanel->Hide();
    ShowProcessingOverlay(false);
}

void CommonStuffs::ToggleHandUI(bool state) { _handUI->SetActive(state); }

void CommonStuffs::OnLoadLobby() { Canvas::Of(Object())->takesInput = true; }
void CommonStuffs::OnLoadLevel() { Canvas::Of(Object())->takesInput = false; }
