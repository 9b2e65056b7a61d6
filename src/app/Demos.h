#pragma once
#include "toolkit/KTimer.h"
#include "toolkit/values/XYCurve.h"
#include "ui/Graphic.h"

// The toolkit's smaller helpers at work, on a page of the living example: scenes/Demos.

// Says in the log when its timer starts and ends.
class DemoKTimer : public Component {
public:
    static void Describe(Description& demo);
    void StartTimer();
    void Test() { Log::Error(2); }
    void LoadAnotherScene();  // leaves for the game's start: a timer that runs ends without a word

private:
    void OnWake() override { _timer.Finished.Add<&DemoKTimer::OnFinished>(this); }
    void OnFinished();
    float WaitTime = 2;
    KTimer _timer{*this};
};

// Brings one object to the place, turn and size of another.
class Demo_KTransformTween : public Component {
public:
    static void Describe(Description& demo);
    void Play();

private:
    Ref<SceneObject> _tweenedObject, _target;
};

class Demo_KSpriteRendererTween : public Component {
public:
    static void Describe(Description& demo);
    void Play();

private:
    Ref<SpriteRenderer> _spriteRenderer;
    Colour _targetColor = White;
    float _duration = 1;
};

// Shows the levels that a curve makes of some experience.
class XYCurveDemo : public Component {
public:
    static void Describe(Description& demo);
    void AddXp(int value);

private:
    void OnStart() override { AddXp(0); }
    void AddStep() { AddXp(_step); }
    int _xp = 0, _step = 10;
    Ref<XYCurve> _curve;
    Ref<Label> _text;
};

// The space key moves the spotlight from one element to the next; on the last one it is round.
class UIFocusDemo : public Component {
public:
    static void Describe(Description& demo);

private:
    void OnFrame() override;
    std::vector<Ref<Rectangle>> _rects;
    Ref<class UIFocus> _focus;
    size_t _currentIndex = 0;
};

// Lays the first skills of the set out as plain cards, without any draw. It needs a battle.
class DemoCardChoiceSystem : public Component {
public:
    static void Describe(Description& demo);
    void StartChoosing();
};
