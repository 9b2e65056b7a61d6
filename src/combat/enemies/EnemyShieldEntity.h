#pragma once
#include "scene/WiredEvent.h"

// A shield: a target of its own, which protects its enemy by standing in the way of shots. It is whole again in each
// life of its owner, cracks as it is hit, and goes when either of them dies.
class EnemyShieldEntity : public Component {
public:
    static void Describe(Description& shield);

protected:
    void OnWake() override;
    virtual void OnOwnerDeath() { Object().SetActive(false); }

private:
    void OnInitialize();
    void OnTakeDamage();
    void OnDeath();

    Ref<class EnemyEntity> _owner;
    float _shieldHealthMultiplier = 3;  // of its owner's full health
    WiredEvent<> OnRenewEvent;          // its Damagable has the health of this life, and may still be changed
    Ref<SceneObject> _visualHolder;
    Ref<class SpriteRenderer> _cracks;
    std::vector<Ref<class Sprite>> _crackSprites;  // from whole to nearly broken
    Ref<class ParticleEffect> _hitParticle, _destroyParticle;
    Ref<class Signal> _hitSfx, _destroySfx;

    Ref<class HittableTarget> hittableTarget;
    Tween _removal;
};
