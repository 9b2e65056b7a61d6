#pragma once
#include "render/Renderer.h"
#include "scene/WiredEvent.h"
#include "toolkit/KTimer.h"

// Components that decide which of some objects are to be seen, or how.

// Shows its objects one after another, like the frames of a film. It stands still while it is switched off.
class ObjectHideShowLooped : public Component {
public:
    static void Describe(Description& film);

private:
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override { _timer.Pause(); }
    void ShowNextFrame();

    std::vector<Ref<SceneObject>> _objects;
    float _interval = 0.25f;  // seconds
    size_t _currentFrame = 0;
    KTimer _timer{*this};
};

// Shows one of its objects, a new one each time it is switched on.
class ShowRandomObjectOnEnable : public Component {
public:
    static void Describe(Description& choice);
    WiredEvent<int> ShowedObject;
    int VisibleObjectIdx = 0;

private:
    void OnEnable() override;
    std::vector<Ref<SceneObject>> _objects;
};

// Lets what hides the player be seen through, as long as any of the triggers around it says so.
class FadeWhenPlayerBehind : public Component {
public:
    static void Describe(Description& fading);
    void Fade();
    void Unfade();

private:
    void OnWake() override;
    std::vector<Ref<SpriteRenderer>> _renderers;
    Colour _fadeColour{1, 1, 1, 0.4f};
    std::vector<Colour> _originalColours;
    int _fadeCall = 0;
};

class FadeWhenPlayerBehindTrigger : public Component {
private:
    void OnWake() override;
    void OnEnter(class Collider& other);
    void OnExit(class Collider& other);
};
