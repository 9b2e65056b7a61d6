#pragma once
#include "lobby/ui/TabEventManager.h"
#include "scene/SceneObject.h"

// A button of the lobby's bar. The selected one is wider and stands out on a plate, with its name; a locked one wears a
// padlock.
class TabButton : public Component {
public:
    static void Describe(Description& button);
    void InIt(const struct Tab& tab);
    void Select(bool isInstant = false);
    void Deselect();
    bool IsSelected() const { return _isButtonSelected; }
    void RefreshArtifactUnlockVisual();
    void HandleLowPowerDeckMsg(bool state);  // shown only if the deck is too weak for the next stage

    Ref<class Button> button;

private:
    void OnFrame() override;
    void ShowOpen(bool isOpen);
    void TakeLook(bool isInstant);

    Ref<class Rectangle> rectTransform;
    Ref<SceneObject> parent;  // what jumps
    Ref<class Image> tabIcon;
    Ref<class Label> buttonName;
    Ref<SceneObject> ActiveObject;    // the plate
    Ref<SceneObject> DeactiveObject;  // the warning of a weak deck
    Ref<class Sprite> lockIcon;
    Ref<class UILock> _lock;  // over a tab that the player's level opens
    Ref<class Signal> SFX;
    Vector _normalSize{260, 200}, _selectedSize{300, 240};
    float _lift = 30;  // of the selected icon

    TabType tabType = TabType::None;
    std::string _titleKey;
    Ref<Sprite> _defaultIcon;
    bool _isButtonSelected = false, _isOpen = true;
};
