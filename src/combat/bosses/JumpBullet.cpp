#include "combat/bosses/JumpBullet.h"
#include "combat/bosses/FieldMark.h"
#include "toolkit/EzPool.h"

void JumpBullet::Describe(Description& bullet) {
    EnemyBullet::Describe(bullet);
    bullet.Fields<&JumpBullet::_jumpHeight, &JumpBullet::_curve>();
    bullet.Required<&JumpBullet::_landingMark>();
}

void JumpBullet::Throw(EzPool& pool, Vector from, Vector to, Callback<EnemyBullet&> OnMoveComplete) {
    auto* bullet = pool.GetPoolObject<JumpBullet>();
    if (!bullet) return;
    bullet->Object().SetWorldPosition(from);
    bullet->Object().SetActive(true);
    bullet->Shoot(to, std::move(OnMoveComplete));
}

void JumpBullet::Shoot(Vector position, Callback<EnemyBullet&> OnMoveComplete) {
    _visual->SetActive(true);
    _landingMark->Show(position);
    _flight = Tween::Jump(Object(), position, _jumpHeight, 1, _speed).Along(_curve);
    _flight.Then(this, [this, OnMoveComplete = std::move(OnMoveComplete)] {
        _landingMark->Hide();
        Burst();
        OnMoveComplete(*this);
    });
}

void JumpBullet::OnRPGTriggerEnter(HittableTarget& target) {
    _landingMark->Hide();
    EnemyBullet::OnRPGTriggerEnter(target);
}
