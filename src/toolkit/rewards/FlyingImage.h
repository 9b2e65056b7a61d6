#pragma once
#include "toolkit/Callback.h"
#include "toolkit/EzPool.h"
#include "tween/Tween.h"
#include "ui/Graphic.h"

// A pooled picture that flies once in a bent line and goes back to its pool. Its settings last for one flight:
//     heart->SetFlyDuration(0.5f).Fly(sprite, from, to);
class FlyingImage : public Component {
public:
    FlyingImage& SetStartScatter(Vector scatter) { return _flight.startScatter = scatter, *this; }  // to each side
    FlyingImage& SetStartDelay(float delay) { return _flight.startDelay = delay, *this; }
    FlyingImage& SetStartScale(Vector startScale) { return _flight.startScale = startScale, *this; }
    FlyingImage& SetEndScale(Vector endScale) { return _flight.endScale = endScale, *this; }
    FlyingImage& SetBend(float bend) { return _flight.bend = bend, *this; }  // degrees at most
    FlyingImage& SetPopDuration(float popDuration) { return _flight.popDuration = popDuration, *this; }
    FlyingImage& SetFlyDuration(float flyDuration) { return _flight.flyDuration = flyDuration, *this; }

    FlyingImage& Fly(Sprite* sprite, Vector startPosition, Vector endPosition);
    FlyingImage& PopAndFly(Sprite* sprite, Vector startPosition, Vector endPosition);
    // Leaves backwards and swings out to one side.
    static std::vector<Vector> BentPath(Vector start, Vector end, float bend);

    Callback<FlyingImage&> OnReached;

private:
    struct Flight {
        Vector startScatter, startScale{1, 1, 1}, endScale{1, 1, 1};
        float startDelay = 0, bend = 50, popDuration = 0.25f, flyDuration = 0.85f;
    };
    FlyingImage& Begin(Sprite* sprite, Vector startPosition, Vector endPosition, bool pops);
    void Arrive();
    Flight _flight;
    Tween _sequence;
};
