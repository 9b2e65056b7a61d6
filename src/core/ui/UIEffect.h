#pragma once
#include "scene/Routine.h"
#include "ui/Graphic.h"

// A band of light that runs over its element when it is switched on, and again after each pause.
class UIEffect : public Graphic {
public:
    static void Describe(Description& effect);
    UIEffect() { takesInput = false; }
    void Draw(Painter& painter) const override;

private:
    void OnEnable() override { _time = 0; }
    void OnFrame() override;
    float _seconds = 0.6f, _pause = 2.4f;    // real time
    float _width = 0.35f;                    // of the band, as a share of the element's
    float _margin = 6;                       // of the element's edge that stays dark
    float _time = 0;
};

// Lets the effect of its object begin anew.
class UIEffectRefresher : public Component {
public:
    static void Describe(Description& refresher);
    void Refresh();

private:
    Routine Restart();
};

// One value that runs up to its top and begins anew, for everything that shall move in step.
class ShaderTime : public Component {
public:
    static void Describe(Description& time);
    static float Value() { return _value; }
    void ResetTimer();                       // to 0, when it is near its top

private:
    void OnStart() override { Loop(); }
    void Loop();
    static inline float _value = 0;
    float _speed = 1, _max = 60;             // a second
};
