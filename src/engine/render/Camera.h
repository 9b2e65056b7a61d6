#pragma once
#include "base/Area.h"
#include "base/Colour.h"
#include "render/Painter.h"
#include "scene/SceneObject.h"

constexpr Vector ScreenSize{1080, 1920};  // of the picture in which everything is measured

// Looks at the world. It follows the set-up that is active and has the highest priority, if there is one.
class Camera : public Component {
public:
    static void Describe(Description& camera);
    static Camera* Main();  // the first active one

    Vector ToScreen(Vector worldPlace) const;    // pixels from the lower left corner
    Vector ToWorld(Vector screenPlace) const;    // at depth 0
    Vector ToViewport(Vector worldPlace) const;  // 0 to 1
    Area VisibleArea() const;                    // of the world
    Placement View() const;                      // from the world to the screen, when nothing shakes
    float PixelsPerUnit() const { return ScreenSize.y / (2 * orthographicSize); }

    float orthographicSize = 9.6f;  // half the height that it sees, in units
    Colour background = Colour::Hex(0x2C2262);
    float blendSeconds = 0;  // real ones, from one set-up to the next

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    Ref<class CameraView> _view;  // which it follows, since when, and what it saw until then
    double _since = 0;
    Vector _formerPlace;
    float _formerSize = 0;
};

// One way to look at a scene: in the fight, in the shop.
class CameraView : public Component {
public:
    static void Describe(Description& view);
    float orthographicSize = 9.6f;
    int priority = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
};

// Shakes what the camera sees for a moment, on real time.
struct CameraShake {
    static void Push(Vector force, float seconds = 0.35f);  // in units
    static void Rattle(float strength, float seconds);      // to all sides
    static Vector Offset();
};
