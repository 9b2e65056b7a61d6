#include "combat/enemies/EnemyBullet.h"
#include "combat/HittableTarget.h"
#include "combat/RPGTrigger.h"
#include "toolkit/EzPool.h"

void EnemyBullet::Describe(Description& bullet) {
    bullet.Fields<&EnemyBullet::rpgTrigger, &EnemyBullet::_speed, &EnemyBullet::_visual, &EnemyBullet::_poolObject,
                  &EnemyBullet::_hitVfx>();
}

void EnemyBullet::OnWake() { rpgTrigger->EnteredTarget.Add<&EnemyBullet::OnRPGTriggerEnter>(this); }
void EnemyBullet::OnEnable() { rpgTrigger->Object().SetActive(true); }

void EnemyBullet::Shoot(Vector position, Callback<EnemyBullet&> OnMoveComplete) {
    _visual->SetActive(true);
    _flight =
        Tween::MoveAtSpeed(Object(), position, _speed).Then(this, [this, OnMoveComplete = std::move(OnMoveComplete)] {
            Burst();
            OnMoveComplete(*this);
        });
}

void EnemyBullet::OnRPGTriggerEnter(HittableTarget&) {
    _flight.Kill();
    Burst();
}

void EnemyBullet::Burst() {
    rpgTrigger->Object().SetActive(false);  // it bursts once
    _visual->SetActive(false);
    _hitVfx->Play();
    AfterReal(0.5f, [this] { ReturnToPool(); });
}

void EnemyBullet::ReturnToPool() {
    if (_poolObject) _poolObject->ReturnToPool();
}
