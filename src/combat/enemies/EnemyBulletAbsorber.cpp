#include "combat/enemies/EnemyBulletAbsorber.h"
#include "combat/HitData.h"
#include "combat/enemies/EnemyEntity.h"
#include "render/Renderer.h"
#include "toolkit/Signal.h"

void EnemyBulletAbsorber::Describe(Description& absorber) {
    absorber.Fields<&EnemyBulletAbsorber::_maxAbsorbCount, &EnemyBulletAbsorber::_absorbVfx,
                    &EnemyBulletAbsorber::_absorbSfx>();
}

void EnemyBulletAbsorber::OnWake() {
    Refill();
    Get<EnemyEntity>()->OnInitializeEvent.Add<&EnemyBulletAbsorber::Refill>(this);
}

bool EnemyBulletAbsorber::TryAbsorbHit(const HitData& hit) {
    if (hit.IgnoreAbsorb || _remainingAbsorbCount <= 0 || !hit.damagerUnit) return false;
    --_remainingAbsorbCount;
    if (_absorbVfx) _absorbVfx->Play();
    Emit(_absorbSfx);
    return true;
}
