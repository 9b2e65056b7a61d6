#pragma once
#include "combat/enemies/EnemyBullet.h"

class EzPool;

// A boss's shot. It flies in an arc, for as many seconds as its speed says, and marks the place where it will land.
class JumpBullet : public EnemyBullet {
public:
    static void Describe(Description& bullet);
    static void Throw(EzPool& pool, Vector from, Vector to, Callback<EnemyBullet&> OnMoveComplete);
    void Shoot(Vector position, Callback<EnemyBullet&> OnMoveComplete) override;
    void OnRPGTriggerEnter(class HittableTarget& target) override;

private:
    float _jumpHeight = 3;
    Curve _curve = InQuad;
    Ref<class FieldMark> _landingMark;
};
