#pragma once
#include "ui/Graphic.h"

// Darkens the corners of the screen.
class Vignette : public Graphic {
public:
    static void Describe(Description& vignette) { Graphic::Describe(vignette); }
    void Draw(Painter& painter) const override;
};

// Closes over the whole screen in a circle, and opens again.
class UITransition : public Graphic {
public:
    static void Describe(Description& transition) { Graphic::Describe(transition); }
    Tween FadeIn(float duration, float delay = 0);   // covers the screen
    Tween FadeOut(float duration, float delay = 0);  // shows it again
    void Draw(Painter& painter) const override;

private:
    float _cover = 0;  // 1: nothing else is to be seen
};
