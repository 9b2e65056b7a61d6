#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"
#include "ui/Widgets.h"

// A message with one button.
class CommonMsgPanel : public Component {
public:
    static void Describe(Description& panel);
    void Show(const std::string& title, const std::string& msg, const std::string& btnTxt, Callback<> onClick = {});
    void Hide() { _popup->Hide(); }

private:
    void OnWake() override;
    void OnButton();
    Ref<Popup> _popup;
    Ref<Label> _title, _msg;
    Ref<Button> _button;
    Callback<> _onClick;
};

// The effects that all screens share, on a canvas above them. The fades can be followed by something:
//     CommonStuffs::Instance()->FadeIn(Black, 0.5f).Then(this, [this] { Leave(); })
// It isn't done when another fade comes in between.
class CommonStuffs : public Utilities::Singleton<CommonStuffs> {
public:
    static void Describe(Description& stuffs);

    Tween FadeIn(Colour fadeColor, float duration, float delay = 0);   // covers the screen, on real time
    Tween FadeOut(Colour fadeColor, float duration, float delay = 0);  // shows it again, on game time
    Tween Flash(Colour color, float delay, float duration, int repeat = 1);
    void FadeVignette(float alpha, float duration);
    Tween FadeInCircular(float duration, float delay = 0);
    Tween FadeOutCircular(float duration, float delay = 0);

    // Covers everything while something is awaited; whoever shows it hides it again.
    void ShowProcessingOverlay(bool state);
    bool CheckInternet();  // answers whether there is a network; a panel stays in the way until there is
    void ShowNoInternetPanel() { _noInternetPanel->Show(); }
    void HideNoInternetPanel();  // to try again
    void GiveUpOnInternet();
    void ToggleHandUI(bool state);
    void OnLoadLobby();  // its canvas takes input
    void OnLoadLevel();  // and no more

    Ref<class UIFocus> UIFocus;
    Ref<class UITransition> UITransition;
    Ref<CommonMsgPanel> CommonMsg;
    static inline Event<> OnFlashEvent;

private:
    Tween FadeTo(float alpha, Colour from, float duration, float delay);
    Ref<Image> _fadeImg;
    Ref<class Vignette> _vignetteImg;
    Ref<CanvasGroup> _processingOverlay;
    Ref<Popup> _noInternetPanel;
    Ref<SceneObject> _handUI;
    Tween _fadeTween;
};
