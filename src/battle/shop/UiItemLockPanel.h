#pragma once
#include "scene/SceneObject.h"

// Shows a piece that the player can't afford, and that an ad would keep it for the next wave.
class UiItemLockPanel : public Component {
public:
    static void Describe(Description& panel);
    void Show(class UIOptionItem& slot);
    static bool IsLockPanelPopUpAvailable();  // until the first piece has been locked here

private:
    void OnStart() override;
    void OnLock();

    Ref<class Popup> _popup;
    Ref<class Image> _icon;
    Ref<class Button> _lockButton;
    Ref<UIOptionItem> _slot;
};
