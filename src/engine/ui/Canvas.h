#pragma once
#include "scene/Routine.h"
#include "ui/Rectangle.h"

// The root of some interface. Over the screen, world places are pixels from its lower left corner. Before the camera,
// it fills what the main camera sees and lies in the world, so that pieces of the world can stand in its elements.
class Canvas final : public Component {
public:
    static void Describe(Description& canvas);

    enum class Mode { Overlay, Camera, World };
    // What an overlay is, from the lowest to the topmost.
    enum class Level {
        Scene,   // the scene's own screen
        Hud,     // its bars and counters
        Window,  // covers the scene
        Dialog,  // asks or tells something over a window
        Menu,
        Reward,  // what was just gained
        Tutorial,
        Toast,
        Flight,  // icons on their way to a counter
        Loading,
        Message,  // the application's own
        Ad,
        Debug,
    };
    int Height() const { return mode == Mode::Overlay ? static_cast<int>(level) * 100 + order : order; }

    Mode mode = Mode::Overlay;
    Level level = Level::Scene;
    int order = 0;  // among the overlays of its level, below 100; before the camera: in its layer
    Name layer;     // before the camera and in the world
    bool isVisible = true;
    bool takesInput = true;  // off: the whole canvas is deaf

    Vector ToScreen(Vector worldPlace) const;               // pixels from the lower left corner
    Vector FromScreen(Vector screenPlace) const;            // a world place on this canvas
    static Canvas* Of(const SceneObject& element);          // the nearest one above
    static Vector ScreenPlaceOf(const SceneObject& thing);  // of an element, or of something in the world
    static Vector FromScreen(const SceneObject& element, Vector screenPlace);  // a world place on its canvas

private:
    void OnWake() override { Fit(); }
    void OnEnable() override { Arrange(); }
    void OnDisable() override;
    void OnShow(Sight& sight) const override;
    void Fit();         // to the screen, or to what its camera sees
    Routine Arrange();  // once a frame, when everybody has moved what there is to move
};

// Fades, mutes or switches off everything below it. The three are independent; groups within groups multiply.
class CanvasGroup : public Component {
public:
    static void Describe(Description& group);
    float alpha = 1;
    bool isInteractable = true;  // buttons react
    bool blocksInput = true;     // what lies behind is covered, even when nothing is to be seen
    bool ignoresParents = false;

private:
    void OnShow(Sight& sight) const override;
};
