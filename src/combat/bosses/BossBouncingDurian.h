#pragma once
#include "combat/enemies/EnemyAttackSystemBase.h"

class Collider;

// From its stop line on the boss tumbles about the upper field and rebounds from its edges. Every few seconds it stops,
// spins up, and crashes straight down into the wall.
class BossBouncingDurian : public EnemyAttackSystemBase {
public:
    static void Describe(Description& durian);
    void OnInitialize();  // wired to its enemy
    void Attack() override;
    void OnDeath(EnemyEntity&) override { Stop(); }

private:
    void OnWake() override;
    void OnFrame() override;
    void OnTouch(Collider& other);
    void Stop();
    void InitialBounce();
    Routine AttackPlayer();
    void HitWall();
    Vector WallBounceDirection(const Collider& edge) const;

    float _wallBounceForce = 7, _attackForce = 7;  // units a second: of tumbling, and of the crash
    float _minTimeBetweenHits = 5;                 // seconds
    float _lowestTumble = 6;                       // below this height it is sent up anew, but for a crash
    Ref<SceneObject> _visualHolder;
    Ref<class ParticleEffect> _chargeParticle, _crashParticle;
    Ref<class FieldMark> _crashMark;
    Ref<class Signal> _chargeSfx, _bounceSfx;

    Ref<class Body> _rigidbody;
    Ref<Collider> _collider;
    float _timeTillLastHit = 0;  // until the next crash
    float _spin = 0;             // degrees a second
    bool _isAttacking = false;
    KTimer _rebound{*this};  // from its last crash
    Routine _charge;
};
