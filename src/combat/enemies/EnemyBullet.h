#pragma once
#include "render/Renderer.h"
#include "toolkit/Callback.h"

// What enemies shoot at the wall. Something of the player's on its way stops it.
class EnemyBullet : public Component {
public:
    static void Describe(Description& bullet);
    virtual void Shoot(Vector position, Callback<EnemyBullet&> OnMoveComplete);  // only told of bullets that arrive
    virtual void OnRPGTriggerEnter(class HittableTarget& target);
    void ReturnToPool();

protected:
    void OnWake() override;
    void OnEnable() override;
    void Burst();

    Ref<class RPGTrigger> rpgTrigger;
    float _speed = 6;  // units a second
    Ref<SceneObject> _visual;
    Ref<class EzPoolObject> _poolObject;
    Ref<ParticleEffect> _hitVfx;
    Tween _flight;
};
