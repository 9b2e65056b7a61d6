#pragma once
#include "toolkit/Signal.h"
#include "ui/Touch.h"

// What templates add to an element that can be touched.

// How anything says no to a touch: it wobbles and buzzes.
void ShakeHead(SceneObject& element);

// Is heard when it is clicked or was dragged, and may shrink a little under the finger. Switched off, it says no.
class UIAnimation : public Component, public Touchable {
public:
    static void Describe(Description& animation);
    void OnPress(Vector) override;
    void OnRelease(Vector) override;
    void OnClick() override;
    void OnDragEnd(Vector) override {
        if (_wasInteractable) Emit(_audioSignal);
    }
    bool IsHeard() const { return _audioSignal; }
    bool Moves() const { return _scaleMultiplier < 1 || _rotAmount != 0; }

private:
    void OnWake() override;
    void Change(Vector scale, float degrees, float overshoot);
    Ref<Signal> _audioSignal;
    Ref<SceneObject> _customTransform;  // moves instead of its own object
    float _scaleMultiplier = 0.965f;    // 1: it keeps still
    float _duration = 0.2f;             // seconds
    float _rotAmount = 0;               // degrees
    float _rotDuration = 0.2f;
    std::optional<Vector> _initialScaleForced;  // for what is still growing when it wakes
    Vector _initialScale;
    Rotation _initialRotation;
    bool _wasInteractable = true;  // before the click, which may switch it off
};

// Reports to analytics that it was touched.
class ButtonHelper : public Component, public Touchable {
public:
    static void Describe(Description& helper);
    void OnPress(Vector) override {
        if (_pointerEvent) OnButtonClick();
    }
    void OnButtonClick();

private:
    bool _pointerEvent = true, _effectActive = false;
    std::string _logEvent;  // empty: nothing is reported
    float _scale = 0.8f;    // of the squash
};
