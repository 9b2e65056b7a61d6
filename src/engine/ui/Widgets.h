#pragma once
#include "scene/WiredEvent.h"
#include "ui/Graphic.h"
#include "ui/Touch.h"

// What all elements that react have in common: they can be switched off, and they move a little under the finger.
class Selectable : public Component, public Touchable {
public:
    static void Describe(Description& selectable);
    bool IsInteractable() const;                 // itself and all groups above
    void SetInteractable(bool isInteractable);

    void OnPress(Vector) override;
    void OnRelease(Vector) override;

    Ref<Sprite> normal, pressed, disabled;       // bodies; none: the image stays as it is
    Ref<SceneObject> content;                    // sinks with the body

protected:
    void OnEnable() override { Refresh(); }
    void Refresh();

private:
    bool _isInteractable = true, _isPressed = false;
};

class Button : public Selectable {
public:
    static void Describe(Description& button);
    void Click();                                // as the player would; does nothing when it isn't interactable
    void OnClick() override { Click(); }

    WiredEvent<> OnClickEvent, OnPressEvent;
    void OnPress(Vector place) override;
    bool breathes = false;                       // the way forward
};

class Toggle : public Selectable {
public:
    static void Describe(Description& toggle);
    bool IsOn() const { return _isOn; }
    void Set(bool isOn, bool tells = true);      // in a group, switching one on switches the others off
    void OnClick() override;

    WiredEvent<bool> OnChangeEvent;              // only when it really changed
    Ref<class ToggleGroup> group;
    Ref<SceneObject> shownWhenOn, shownWhenOff;

private:
    void OnStart() override;
    void Show();
    bool _isOn = false;
};

class ToggleGroup : public Component {
public:
    static void Describe(Description& group);
    bool mayBeAllOff = false;
};

class Slider : public Selectable {
public:
    static void Describe(Description& slider);
    float Value() const { return _value; }
    void Set(float value, bool tells = true);
    bool WantsDrag() const override { return IsInteractable(); }
    void OnPress(Vector place) override;
    void OnDrag(Vector place, Vector moved) override;

    WiredEvent<float> OnChangeEvent;             // only when it differs
    float min = 0, max = 1;
    bool isWhole = false;
    Ref<Image> fill;                             // shows the value by its fill amount
    Ref<Rectangle> handle;                       // runs along the slider's rectangle

private:
    void OnStart() override;
    void Show();
    float _value = 0;
};

// Shows a share from 0 to 1; nothing to be touched.
class Bar : public Component {
public:
    static void Describe(Description& bar);
    void Set(float share, float seconds = 0);    // the pale remainder follows by itself
    float Share() const { return _share; }

    Ref<Image> fill, remainder;

private:
    float _share = 1;
};

class InputField : public Selectable {
public:
    static void Describe(Description& field);
    const std::string& Value() const { return _value; }
    void SetValue(std::string value);
    bool IsSelected() const { return _selected == this; }
    void Select();
    void Deselect();
    void OnClick() override { Select(); }

    WiredEvent<std::string> OnChangeEvent, OnSubmitEvent;
    Ref<Label> label;
    std::string hint;
    int mostCharacters = 0;                      // 0: no limit
    bool isSecret = false;

private:
    void OnFrame() override;
    void Show();
    static inline Ref<InputField> _selected;
    std::string _value;
};

// A window onto something larger that a finger moves. Positions are shares: 0 is left and bottom, 1 right and top.
class ScrollView : public Component, public Touchable {
public:
    static void Describe(Description& view);
    Vector Position() const;
    void SetPosition(Vector position);           // also beyond the ends, from where it glides back
    void StopMovement() { _speed = {}; }

    bool WantsDrag() const override { return IsEnabled(); }
    void OnPress(Vector) override { StopMovement(); }
    void OnDragBegin(Vector place) override;
    void OnDrag(Vector place, Vector moved) override;
    void OnDragEnd(Vector place) override;

    WiredEvent<Vector> OnChangeEvent;            // the position
    Ref<Rectangle> content, viewport;            // what lies outside the viewport is neither drawn nor touched
    bool isHorizontal = false, isVertical = true;

protected:
    void OnWake() override;
    void OnStart() override {}
    void OnDisable() override { StopMovement(); }
    void OnLateFrame() override;

private:
    Vector _speed, _lastPosition;
    bool _isDragged = false;
};

// Pages side by side, of which one is shown; a finger pushes to the next.
class SnapList : public ScrollView {
public:
    static void Describe(Description& list);
    void AddPage(SceneObject& page, int index = -1);
    void RemovePage(int index);
    void GoToPage(int index, bool isInstant = false);
    int PageCount() const;
    int Page() const { return _page; }
    void OnDragEnd(Vector place) override;

    WiredEvent<int> OnPageEvent;

private:
    void OnLateFrame() override;
    int _page = 0;
};
