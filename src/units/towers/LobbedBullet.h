#pragma once
#include "tween/Curve.h"
#include "units/BulletBase.h"

// Flies to a place in a high arc, and grows on the way as if it came nearer.
class LobbedBullet : public BulletBase {
public:
    static void Describe(Description& bullet);
    Vector TargetPoint;

protected:
    void Lob(Vector targetPoint, float size);
    virtual void OnLand() = 0;
    void OnReturn() override { jumpTween.Kill(); }
    void Vanish();  // all but the effect of its end

    float jumpDuration = 1.5f;  // seconds
    Ref<SceneObject> _visual;

private:
    void Fly(float size, float progress);

    float jumpPower = 2;  // the arc's height
    float _spin = 0;      // degrees a second
    KeyedCurve _scaleCurve;
    Ref<ParticleEffect> _trailEffect;
    std::vector<Ref<ParticleEffect>> _hitEffects;
    Tween jumpTween;
};
