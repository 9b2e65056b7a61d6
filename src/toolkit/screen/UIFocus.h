#pragma once
#include "toolkit/Callback.h"
#include "ui/Widgets.h"

enum class UIFocusType { Radial, Rectangular };
enum class AlignmentType { CENTER, LEFT, RIGHT, TOP, BOTTOM };

// On an element that the spotlight shows: the button or toggle that a tap there presses.
class UIFocusTarget : public Component {
public:
    void Reset();     // the one on the same object, or the nearest above
    bool Evaluate();  // presses it; false when that isn't possible
    Ref<Selectable> targetButton;
};

// The tutorial's spotlight: darkens the screen but for a hole around one element, and lets taps on that element
// through.
class UIFocus : public Graphic, public Touchable {
public:
    static void Describe(Description& focus);

    struct Options {
        Vector sizeDeltaAddition;  // how much larger the hole is than the element; a circle stays as it is
        AlignmentType padding = AlignmentType::CENTER;  // to which side it is larger
        float alpha = 0.45f;                            // darkness
        UIFocusType type = UIFocusType::Rectangular;
        float updateForTime = 0;  // game seconds in which it follows the element
        float smoothness = 30;    // width of the hole's edge
        bool blockRaycast = true;
    };
    void ShowUIFocus(Rectangle& target, const Options& options);
    void HideUIFocus();
    void ShowArrow(AlignmentType alignment, int margin);
    void HideArrow();
    Callback<> OnClickUIFocusTargetEvent;  // stays until it is replaced

    Vector HoleMiddle() const { return _center; }  // on its canvas
    Vector HoleSize() const;
    void Draw(Painter& painter) const override;
    void OnClick() override { OnClickUIFocusPanel(); }
    bool IsControl() const override { return true; }

private:
    void OnWake() override { SetEnabled(false); }
    void OnFrame() override;
    void OnClickUIFocusPanel();
    void PlaceHole();
    bool IsRadial() const { return _options.type == UIFocusType::Radial; }

    Ref<Rectangle> _fakeBoy;  // lies exactly over the element; carries the arrow
    Ref<Rectangle> _arrowHolder, _arrow;
    float _bobDelta = 20;  // by how much a circle breathes

    Ref<Rectangle> _targetRect;
    Options _options;
    Vector _center, _rectArea;
    float _radius = 0, _alpha = 0, _softness = 0;
    float _followTime = 0;
};
