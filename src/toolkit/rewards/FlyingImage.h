#pragma once
#include "toolkit/Callback.h"
#include "toolkit/EzPool.h"
#include "ui/Graphic.h"

// A pooled picture that flies once in a bent line and goes back to its pool. Its settings last for one flight:
//     heart->SetFlyDuration(0.5f).Fly(sprite, from, to);
class FlyingImage : public Component {
public:
    FlyingImage& SetStartScatter(Vector scatter) { return Set(_flight.startScatter, scatter); }  // to each side
    FlyingImage& SetStartDelay(float delay) { return Set(_flight.startDelay, delay); }
    FlyingImage& SetStartScale(Vector startScale) { return Set(_flight.startScale, startScale); }
    FlyingImage& SetEndScale(Vector endScale) { return Set(_flight.endScale, endScale); }
    FlyingImage& SetBend(float bend) { return Set(_flight.bend, bend); }  // degrees at most
    FlyingImage& SetPopDuration(float popDuration) { return Set(_flight.popDuration, popDuration); }
    FlyingImage& SetFlyDuration(float flyDuration) { return Set(_flight.flyDuration, flyDuration); }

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
    template <class Value> FlyingImage& Set(Value& setting, Value value) {
        setting = value;
        return *this;
    }
    FlyingImage& Begin(Sprite* sprite, Vector startPosition, Vector endPosition, bool pops);
    void Arrive();
    Flight _flight;
    Tween _sequence;
};
