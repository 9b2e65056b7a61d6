#pragma once
#include "scene/SceneObject.h"
#include "scene/Time.h"
#include "toolkit/EZMath.h"

// Small endless motions that a template puts on its objects.

// Turns its object about one of its own axes.
class RotateAlways : public Component {
public:
    static void Describe(Description& rotator);
    float Speed = 10;  // radians a second
    ::Axis Axis = ::Axis::Z;
    Clock clock = Clock::Game;

private:
    void OnFrame() override;
};

// Lets its object swell, in width and in height by turns, from the scale that it has when it wakes.
class BouncyAnimation : public Component {
public:
    static void Describe(Description& bouncer);
    bool IsPaused = false;  // keeps the scale of the moment
    bool Randomize = true;  // not all in step
    float Speed = 10;       // radians a second
    float XAmplitude = 0.2f, YAmplitude = 0.2f;

private:
    void OnWake() override;
    void OnFrame() override;
    Vector _originalScale{1, 1, 1};
    float _randomOffset = 0;  // seconds
};

// Breathes: shrinks a little and comes back.
class ScaleUpDown : public Component {
public:
    static void Describe(Description& breather);

private:
    void OnFrame() override;
    float _speed = 0.25f, _magnitude = 0.15f;
};
