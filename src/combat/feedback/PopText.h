#pragma once
#include "base/Colour.h"
#include "toolkit/Singletons.h"
#include "tween/Curve.h"

// A word that pops up on the screen where something happened in the world, and flies away.
class PopText : public Component {
public:
    static void Describe(Description& popText);
    void Show();

    std::string text;
    Vector worldPosition;
    Colour startColor;
    float fontSize = 80, duration = 1;
    Curve popEase = OutElastic, flyEase = InQuad;

private:
    Ref<class Label> textUI;
    Ref<class EzPoolObject> ezPoolObject;
};

class PopTextManager : public SingletonNonpersistent<PopTextManager> {
public:
    static void Describe(Description& manager);
    static void ShowText(std::string text, Curve popEase, Curve flyEase, Vector worldPosition, Colour startColor,
                         float fontSize, float duration);
    void SetVisibility(bool state);  // of all of them; they fly on unseen
    static class Camera* MainCamera();

private:
    Ref<class CanvasGroup> canvasGroup;
    Ref<class EzPool> textPool;
};

// A pop text that a template has prepared.
class PopTextInvoker : public Component {
public:
    static void Describe(Description& invoker);
    void ShowPopText() { ShowPopText(message); }
    void ShowPopText(std::string message);
    void ShowPopText(float number);
    void SetTarget(SceneObject* target) { worldPositionTarget = target; }
    void SetColor(Colour colour) { startColor = colour; }

private:
    std::string prefix, message, suffix;
    int numberPrecision = 0;
    Ref<SceneObject> worldPositionTarget;
    Vector positionOffset, worldPositionScatter;
    Colour startColor;
    float fontSize = 80, duration = 1;
};
