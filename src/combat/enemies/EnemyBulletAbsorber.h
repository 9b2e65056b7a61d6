#pragma once
#include "scene/SceneObject.h"

// Swallows the first few hits that towers deal to its enemy.
class EnemyBulletAbsorber : public Component {
public:
    static void Describe(Description& absorber);
    bool TryAbsorbHit(const struct HitData& hit);  // whether the hit is gone

private:
    void OnWake() override;
    void Refill() { _remainingAbsorbCount = _maxAbsorbCount; }  // once a life

    int _maxAbsorbCount = 3, _remainingAbsorbCount = 0;
    Ref<class ParticleEffect> _absorbVfx;
    Ref<class Signal> _absorbSfx;
};
