#pragma once
#include "physics/Collider.h"
#include "scene/WiredEvent.h"

// What templates bind to the moments of an object's life.

class OnAwakeCustomEvents : public Component {
public:
    static void Describe(Description& events);
    WiredEvent<> doOnAwake;

private:
    void OnWake() override { doOnAwake.Raise(); }
};

class OnEnableCustomEvents : public Component {
public:
    static void Describe(Description& events);
    WiredEvent<> doOnEnable, doOnDisable;

private:
    void OnEnable() override { doOnEnable.Raise(); }
    void OnDisable() override { doOnDisable.Raise(); }
};

class OnStartCustomEvents : public Component {
public:
    static void Describe(Description& events);
    WiredEvent<> doOnStart;

private:
    void OnStart() override { doOnStart.Raise(); }
};

// A press on its object's collider.
class OnMouseDownCustomEvents : public Component {
public:
    static void Describe(Description& events);
    WiredEvent<> DoOnMouseDown;

private:
    void OnFrame() override;
};

// Colliders with a certain tag that come into its object's own, and leave it.
class OnTriggerEnterCustomEvents : public Component {
public:
    static void Describe(Description& events);
    WiredEvent<> EnteredTrigger, ExitedTrigger;

private:
    void OnWake() override;
    void OnEnter(Collider& other);
    void OnExit(Collider& other);

    Name _compareTag;
    bool _onlyAllowOne = false;  // tells only of the first one that comes and the last one that goes
    int _count = 0;
};

// Sets how many frames a second the game wants, when it wakes.
class FrameRateSetter : public Component {
public:
    static void Describe(Description& setter);

private:
    void OnWake() override;
    int _targetFrameRate = 120;
};

class DelayedCustomEvent : public Component {
public:
    static void Describe(Description& event);
    void InvokeCustomEvent(float delay);  // game seconds; each call counts
    WiredEvent<> customEvent;
};
