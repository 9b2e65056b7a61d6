#include "toolkit/screen/UITransition.h"
#include "toolkit/screen/Hole.h"

void Vignette::Draw(Painter& painter) const {
    const Area screen = Filled();
    const Vector clear = screen.Size() * 0.5f;
    Hole{screen.Middle(), clear, clear.x / 2}.DrawCover(painter, colour, screen.Height() * 0.4f);
}

Tween UITransition::FadeIn(float duration, float delay) {
    Tweens::CompleteAll(*this);
    Object().SetActive(true);
    _cover = 0;
    return Tween::To<&UITransition::_cover>(*this, 1, duration).Along(Linear).After(delay);
}

Tween UITransition::FadeOut(float duration, float delay) {
    Tweens::CompleteAll(*this);
    _cover = 1;
    return Tween::To<&UITransition::_cover>(*this, 0, duration)
        .Along(Linear)
        .After(delay)
        .OnStep(this, [this](float progress) {
            if (progress == 1) Object().SetActive(false);
        });
}

void UITransition::Draw(Painter& painter) const {
    const Area screen = Filled();
    const float radius = screen.Size().Length() / 2 * (1 - _cover);
    Hole{screen.Middle(), {2 * radius, 2 * radius}, radius}.DrawCover(painter, colour, 3);
}
