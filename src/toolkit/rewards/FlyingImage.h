#pragma once
#include "toolkit/Callback.h"
#include "toolkit/EzPool.h"
#include "tween/Tween.h"
#include "ui/Graphic.h"

// A pooled picture that flies once in a bent line and goes back to its pool. Its settings last for one flight:
//     heart->SetFlyDuration(0.5f).Fly(sprite, from, to);
class FlyingImage : public Component {
public:
    FlyingImage& SetStartScatter(Vector scatter) {
        _flight.startScatter = scatter;
        return *this;
    }  // to each side
    FlyingImage& SetStartDelay(float delay) {
        _flight.startDelay = delay;
        return *this;
    }
    FlyingImage& SetStartScale(Vector startScale) {
        _flight.startScale = startScale;
        return *this;
    }
    FlyingImage& SetEndScale(Vector endScale) {
        _flight.endScale = endScale;
        return *this;
    }
    FlyingImage& SetBend(float bend) {
        _flight.bend = bend;
        return *this;
    }  // degrees at most
    FlyingImage& SetPopDuration(float popDuration) {
        _flight.popDuration = popDuration;
        return *this;
    }
    FlyingImage& SetFlyDuration(float flyDuration) {
        _flight.flyDuration = flyDuration;
        return *this;
    }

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
