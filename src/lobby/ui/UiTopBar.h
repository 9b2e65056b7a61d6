#pragma once
#include "scene/SceneObject.h"

// The lobby's bar of balances, which makes way for a view that fills the screen.
class UiTopBar : public Component {
public:
    static void Describe(Description& bar);
    void ShowTopBar() { Show(true); }
    void HideTopBar() { Show(false); }

private:
    void Show(bool isShown);
    Ref<class CanvasGroup> _canvasGroup;
};
