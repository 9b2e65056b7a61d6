#include "toolkit/rewards/FlyingImage.h"
#include "render/Sprite.h"
#include "toolkit/EZMath.h"

FlyingImage& FlyingImage::Fly(Sprite* sprite, Vector startPosition, Vector endPosition) {
    return Begin(sprite, startPosition, endPosition, false);
}
FlyingImage& FlyingImage::PopAndFly(Sprite* sprite, Vector startPosition, Vector endPosition) {
    return Begin(sprite, startPosition, endPosition, true);
}

std::vector<Vector> FlyingImage::BentPath(Vector start, Vector end, float bend) {
    const float angle = std::clamp(Random::Between(-bend, bend), -90.f, 90.f);
    const Vector way = end - start;
    return {start, start + Turned(way * -0.1f, std::clamp(-4 * angle, -90.f, 90.f)), start + Turned(way * 0.5f, angle),
            end};
}

FlyingImage& FlyingImage::Begin(Sprite* sprite, Vector startPosition, Vector endPosition, bool pops) {
    SceneObject& object = Object();
    object.scale = pops ? Vector{} : _flight.startScale;
    object.SetWorldPosition(VectorUtils::Scattered(startPosition, _flight.startScatter));
    Get<Image>()->sprite = sprite;

    _sequence.Kill();
    Sequence sequence(*this);
    sequence.Wait(_flight.startDelay).Call(this, [&object] { object.SetActive(true); });
    if (pops) sequence.Append(Tween::Scale(object, _flight.startScale, _flight.popDuration).Along(OutElastic));
    sequence.Append(
        Tween::Path(object, BentPath(startPosition, endPosition, _flight.bend), _flight.flyDuration).Along(InCubic));
    sequence.Join(Tween::Scale(object, _flight.endScale, _flight.flyDuration));
    _sequence = sequence.Play().InRealTime().Then(this, [this] { Arrive(); });
    return *this;
}

void FlyingImage::Arrive() {
    OnReached(*this);
    _flight = {};
    Get<EzPoolObject>()->ReturnToPool();
}
