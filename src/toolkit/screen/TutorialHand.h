#pragma once
#include "toolkit/Callback.h"
#include "ui/Graphic.h"

// Shows the player where to tap or to drag. It lies over the screen: its places are pixels; those of the world come
// through the camera.
class TutorialHand : public Component {
public:
    static void Describe(Description& hand);

    void ShowHand() { Fade(1, 0.1f); }
    void HideHand() { Fade(0, 0.1f); }
    void MoveTo(Vector screenPoint, float duration, Callback<> onComplete = {});
    void SetTap();  // again and again, where it is
    void SetTap(Vector screenPoint);
    void SetTap(const SceneObject& thing);  // an element, or something in the world
    // Again and again along these places of the world. It lifts at each but the continuous one.
    void SetPathDraw(const std::vector<Vector>& allPointsToGoThrough, const Vector* continuousPoint = nullptr);
    void SetPathDraw(const std::vector<Ref<SceneObject>>& objects, const SceneObject* continuousObject);
    void KillTutorial();                    // invisible and at rest
    void KillAllTween();                    // it stays as it is
    void SetMainCam(class Camera& camera);  // through which the world is seen, if not the main one

    SceneObject& HandHolder() const { return *_handHolder; }

private:
    void OnStart() override { HideHand(); }
    Tween Fade(float alpha, float duration);
    Vector OnScreen(Vector worldPlace) const;
    Ref<Camera> _mainCamera;
    Ref<SceneObject> _handHolder;
    Ref<Image> _handPoint;
    Tween _drawOrTap;
};

// A hand instead of the mouse pointer, for films of the game.
class HandMouseCursor : public Component {
public:
    static void Describe(Description& cursor);

private:
    void OnEnable() override { Show(false); }
    void OnFrame() override;
    void Show(bool isDown);
    Ref<SceneObject> _holderRect, _downGO, _upGO;
};
