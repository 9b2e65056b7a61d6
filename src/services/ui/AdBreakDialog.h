#pragma once
#include "toolkit/Callback.h"

// What the player is told around ads: that a short break comes, and that there is no ad to be had.
class AdBreakDialog : public Component {
public:
    static void Describe(Description& dialog);
    void Show(const Callback<>& action);  // which runs as it hides
    void Hide();

private:
    void OnWake() override;
    void ShowNotReady();

    Ref<class CanvasGroup> _canvasGroup;
    float _seconds = 2;  // real ones
    Callback<> _hideAction;
};
