#pragma once
#include "base/Description.h"
#include "base/Vector.h"

// How a change is spread over its time: from 0 to 1, sometimes beyond on the way.
struct Curve {
    float (*shape)(float progress, float overshoot);
    float overshoot = 1.70158f;  // of the back curves; the amplitude of the elastic ones

    float At(float progress) const { return shape(progress, overshoot); }
    constexpr Curve By(float amount) const { return {shape, amount}; }  // OutBack.By(3)
};

extern const Curve Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc,
    InOutCirc, InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce;

// Goes to so many places around 0, at most 1 away and to all sides. It is no chance that decides, or effects would take
// draws from the game.
Vector Shaken(float progress, int shakes, bool fadesOut = true);

void ReadValue(Curve& value, const Node& node, Reading& reading);  // "OutBack", "OutBack 3"
void WriteValue(const Curve& value, Node& node, const Writing& writing);

// A line through points that a designer set; before the first and after the last it stays level.
class KeyedCurve {
public:
    struct Key {
        static void Describe(Description& key);
        float x = 0, y = 0;
        float slopeIn = 0, slopeOut = 0;  // of the curve left and right of the point
    };
    std::vector<Key> keys;  // in rising order of x
    float At(float x) const;

    friend void ReadValue(KeyedCurve& value, const Node& node, Reading& reading) {
        ReadValue(value.keys, node, reading);
    }
    friend void WriteValue(const KeyedCurve& value, Node& node, const Writing& writing) {
        WriteValue(value.keys, node, writing);
    }
};
