#pragma once
#include "combat/HitData.h"
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"

class Hitbox;
class HittableTarget;
class ParticleEffect;
class RPGCollider;
class Signal;

// An explosion: one hit for everybody in its circle, with its flash and its sound.
class ExplodeAreaEntity : public Component {
public:
    static void Describe(Description& explosion);
    void Explode(const HitData& hit, Callback<HittableTarget&> onHit, float radius);

    Callback<HittableTarget&> OnHitEvent;  // for each one that it hits; that of the last explosion

private:
    void OnWake() override;
    void OnHitSuccess(HittableTarget& target);

    Ref<RPGCollider> RpgCollider;
    Ref<class Hitbox> Hitbox;
    Ref<ParticleEffect> ExplodeVFX;
    Ref<Signal> ExplodeSFX;
};
