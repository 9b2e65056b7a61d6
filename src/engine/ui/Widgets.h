#pragma once
#include "scene/WiredEvent.h"
#include "tween/Tween.h"
#include "ui/Graphic.h"
#include "ui/Touch.h"

// What all elements that react have in common: they can be switched off, and they give way a little under the finger.
class Selectable : public Component, public Touchable {
public:
    static void Describe(Description& selectable);
    bool IsInteractable() const;  // itself and all groups above
    void SetInteractable(bool isInteractable);
    void Wear(const Ref<Sprite>& newNormal, const Ref<Sprite>& newPressed);
    void Rest(float seconds = 0.5f);  // no tap counts: it is a double one, or was meant for what stood here before

    void OnPress(Vector) override;
    void OnRelease(Vector) override;
    bool IsControl() const override { return true; }

    bool hasPrice = false;  // nobody pays for a tap that was meant for something else
    Ref<Image> body;        // stretched over the element, its pivot at the foot, with all that sinks with it below it
    Ref<Sprite> normal, pressed, disabled;  // how the body looks; none: it stays as it is

protected:
    void OnEnable() override;
    void Refresh();

private:
    bool IsOn() const { return _isInteractable && !_rest.IsRunning(); }
    float Sunk() const { return _sunk; }
    void Sink(float pixels);

    bool _isInteractable = true, _isPressed = false;
    float _sunk = 0;
    Tween _sinking, _rest;
};

class Button : public Selectable {
public:
    static void Describe(Description& button);
    void Click();  // as the player would; does nothing when it isn't interactable
    void OnClick() override { Click(); }
    void OnPress(Vector place) override;

    WiredEvent<> OnClickEvent;
    WiredEvent<> OnPressEvent;  // also while it is switched off: it may say why
    Ref<Label> label;           // its main text
    bool breathes = false;      // the way forward

private:
    void OnEnable() override;
    void OnDisable() override;
};

class Toggle : public Selectable {
public:
    static void Describe(Description& toggle);
    bool IsOn() const { return _isOn; }
    void Set(bool isOn, bool tells = true);  // in a group, switching one on switches the others off before
    void OnClick() override;

    WiredEvent<bool> OnChangeEvent;  // only when it really changed
    Ref<SceneObject> shownWhenOn, shownWhenOff;

private:
    void OnWake() override { Show(); }
    void Show();
    bool _isOn = false;
};

// Of the toggles below it, one is on.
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
    bool WantsDrag(Vector) const override { return IsInteractable(); }
    void OnPress(Vector place) override;
    void OnDrag(Vector place, Vector) override { Follow(place); }

    WiredEvent<float> OnChangeEvent;  // only when it differs
    float min = 0, max = 1;
    bool isWhole = false;
    Ref<Image> fill;        // shows the value by its fill amount
    Ref<Rectangle> handle;  // runs along its parent

private:
    void OnWake() override { Show(); }
    void Follow(Vector place);
    void Show();
    float _value = 0;
};

// Shows a share from 0 to 1; nothing to be touched.
class Bar : public Component {
public:
    static void Describe(Description& bar);
    void Set(float share, float seconds = 0);  // the pale remainder follows by itself
    float Share() const { return _share; }

    Ref<Image> fill, remainder;
    Ref<Sprite> lowFill, middleFill, highFill;  // up to a quarter, up to a half, above; none: it stays as it is

private:
    void OnWake() override;
    float _share = 1;
};

// A panel that pops up over the screen when its object is switched on, and shrinks away before that is switched off.
// All of it fades by the group on its object. Real time.
class Popup : public Component {
public:
    static void Describe(Description& popup);
    void Show();
    void Hide();  // takes no more input at once
    // It has just come by itself, and a finger was on its way to something else.
    bool IsSurprising() const { return Time::Real() < _surprise + 0.35; }

    WiredEvent<> OnHiddenEvent;
    Ref<SceneObject> panel;  // what pops; the rest dims the screen

private:
    void OnEnable() override;
    double _surprise = -INFINITY;  // when it came by itself, in real time
};

// Lets a widget wear one of several sets of pictures: cards by rarity, tiles by level. Each image takes the one that is
// called like its object: "widgets/card/Rare-Window".
class Skin : public Component {
public:
    static void Describe(Description& skin);
    void Wear(std::string_view name);  // a name without pictures is reported and changes nothing

private:
    void OnWake() override { Wear(_name); }
    std::string _folder, _name;
    std::vector<Ref<Image>> _images;
};

class InputField : public Selectable {
public:
    static void Describe(Description& field);
    const std::string& Value() const { return _value; }
    void SetValue(std::string value);
    bool IsSelected() const { return _selected == this; }
    static bool IsAnySelected() { return _selected; }  // keys are letters then, not commands
    void Select();
    void Deselect();
    void OnClick() override { Select(); }

    WiredEvent<std::string> OnChangeEvent, OnSubmitEvent;
    Ref<Label> label;
    std::string hint;
    int mostCharacters = 0;  // 0: no limit
    bool isSecret = false;

private:
    void OnWake() override { Show(); }
    void OnFrame() override;
    void OnDisable() override { Deselect(); }
    void Show();
    static inline Ref<InputField> _selected;
    std::string _value;
};

// A window onto something larger that a finger moves. Positions are shares: 0 is left and bottom, 1 right and top.
class ScrollView : public Component, public Touchable {
public:
    static void Describe(Description& view);
    Vector Position() const;
    void SetPosition(Vector position);  // also beyond the ends, from where it glides back
    void StopMovement() { _speed = {}; }

    bool IsGlidingAt(Vector place) const override;
    bool WantsDrag(Vector direction) const override;
    void OnDragBegin(Vector) override { _isDragged = true; }
    void OnDrag(Vector place, Vector moved) override;
    void OnDragEnd(Vector) override { _isDragged = false; }
    bool OnWheel(float notches) override;

    WiredEvent<Vector> OnChangeEvent;  // the position
    Ref<Rectangle> content, viewport;  // what lies outside the viewport is neither drawn nor touched
    bool isHorizontal = false, isVertical = true;

protected:
    void OnWake() override;
    void OnStart() override {}
    void OnDisable() override;
    void OnLateFrame() override;
    virtual Vector Rest(Vector position) const;  // where it comes to rest from there

    Vector _speed;  // positions a second

private:
    Vector Offset() const;
    Vector Room() const { return viewport->Size() - content->Size(); }  // negative where there is something to scroll
    Vector _lastPosition;
    bool _isDragged = false;
};

// Pages side by side, of which one is shown; a finger pushes to the next.
class SnapList : public ScrollView {
public:
    SnapList() {
        isHorizontal = true;
        isVertical = false;
    }
    static void Describe(Description& list);
    void AddPage(SceneObject& page, int index = -1);  // -1: as the last one
    void RemovePage(int index);
    void GoToPage(int index, bool isInstant = false);
    int PageCount() const;
    int Page() const { return _page; }
    void OnDragEnd(Vector place) override;
    bool OnWheel(float) override { return false; }  // pages are turned by hand

    WiredEvent<int> OnPageEvent;

private:
    Vector Rest(Vector) const override;
    int _page = 0;
};
