#pragma once
#include "scene/SceneObject.h"
#include <stdexcept>

// The traveller's eyes and finger. Time passes only inside these calls.
//
// He finds things by a path of names, of which the last is the thing's own and the others those of any of its parents:
// "TaskPanel/Claim". What is switched off isn't found.
class Hand {
public:
    using Things = std::vector<Ref<SceneObject>>;
    struct Stuck : std::runtime_error {
        using runtime_error::runtime_error;
    };

    explicit Hand(std::function<void()> playFrame) : _playFrame(std::move(playFrame)) {}

    static Things FindAll(std::string_view path, SceneObject* within = nullptr);
    static SceneObject* Find(std::string_view path, SceneObject* within = nullptr);
    static bool IsDotted(std::string_view path);
    static bool Says(SceneObject& thing, std::string_view text);
    static std::string WhatHeSees();  // in the middle of the screen

    void Wait(float seconds);
    void WaitUntil(const std::function<bool()>& hasCome, float seconds, std::string_view forWhat);  // or he is stuck

    // He scrolls to it, and first deals with whatever covers it. False when it is gone or switched off by then.
    bool Tap(SceneObject* thing);
    bool Tap(std::string_view path) { return Tap(Find(path)); }
    void TapAt(Vector place);
    void Drag(Vector from, Vector to);
    bool Uncover(std::string_view path);  // as before a tap
    bool CloseSomething();                // that has a button for it

private:
    bool Uncover(Ref<SceneObject> thing);
    void ScrollTo(SceneObject& thing);
    bool FollowSpotlight();
    bool GoOn(const SceneObject* staying);

    std::function<void()> _playFrame;
};
