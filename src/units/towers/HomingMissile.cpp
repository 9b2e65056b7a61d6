#include "units/towers/HomingMissile.h"
#include "combat/Hitbox.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "toolkit/EZMath.h"

void UnitEntityHomingMissile::Describe(Description& unit) {
    using Tower = UnitEntityHomingMissile;
    UnitBase::Describe(unit);
    unit.Required<&Tower::bulletPool, &Tower::spawnPoint, &Tower::muzzleVfx>();
    unit.Fields<&Tower::missileCount>();
}

void UnitEntityHomingMissile::OnReadyFill() {
    auto enemies = EnemyManager::Instance()->GetEnemiesSortedByDistance();
    if (enemies.empty()) return;
    enemies.resize(std::min(enemies.size(), static_cast<size_t>(std::max(missileCount, 1))));
    for (EnemyEntity& enemy : Living(enemies))
        if (auto* missile = Launch<HomingMissile>(*bulletPool, spawnPoint->WorldPosition(), HitsTold::First))
            missile->Shoot(enemy);
    muzzleVfx->Play();
    OnActivate(nullptr);
}

void HomingMissile::Describe(Description& missile) {
    using Missile = HomingMissile;
    BulletBase::Describe(missile);
    missile.Required<&Missile::trailEffect, &Missile::hitEffect, &Missile::targetCircle, &Missile::missileVisual>();
    missile.Fields<&Missile::speed, &Missile::turnRateDeg, &Missile::hitRadius, &Missile::maxLife,
                   &Missile::initialCurve, &Missile::retargetExtraCurve, &Missile::curveFadeStartDist,
                   &Missile::curveFadeEndDist, &Missile::targetOffset, &Missile::_explosionSFX>();
}

void HomingMissile::Shoot(EnemyEntity& enemy) {
    Follow(&enemy);
    ResetState();
    Tween::PunchScale(*missileVisual, {0.25f, 0.25f, 0.25f}, 0.2f, 6, 0.8f);
}

void HomingMissile::ResetState() {
    _hasReachedTarget = false;
    _lifeTimer = 0;
    _currentCurve = initialCurve;
    _velocity = {};
    Tweens::CompleteAll(*missileVisual);
    missileVisual->SetActive(true);
    targetCircle->SetActive(false);
    trailEffect->Restart();
    ShowTrail();
}

void HomingMissile::Follow(EnemyEntity* enemy) {
    if (_target) _target->OnLifeEndEvent.Remove<&HomingMissile::OnTargetDied>(this);
    _target = enemy;
    if (enemy) enemy->OnLifeEndEvent.Add<&HomingMissile::OnTargetDied>(this);
}

Vector HomingMissile::AimPoint() const {
    const Vector aim = _target->WorldPosition() + targetOffset;
    return {aim.x, aim.y, WorldPosition().z};
}

// It bends more widely now, and to the side on which the new one stands.
void HomingMissile::TryFindNextTarget() {
    Follow(EnemyManager::Instance()->GetClosestEnemyEntity(WorldPosition(), 0));
    if (!_target) return;
    const bool isOnTheRight = Cross(_velocity, AimPoint() - WorldPosition()).z < 0;
    _currentCurve = std::abs(_currentCurve + retargetExtraCurve) * (isOnTheRight ? -1.f : 1.f);
}

float HomingMissile::ComputeCurve(float distance) const {
    if (distance >= curveFadeStartDist) return _currentCurve;
    const float span = curveFadeStartDist - curveFadeEndDist;
    return span == 0 ? 0 : _currentCurve * std::clamp((distance - curveFadeEndDist) / span, 0.f, 1.f);
}

void HomingMissile::OnFrame() {
    if (_hasReachedTarget) return;
    if (!_target) TryFindNextTarget();
    if (!_target) return ReturnToPool();

    const Vector aim = AimPoint(), way = aim - WorldPosition();
    Steer(way);
    targetCircle->SetActive(true);
    targetCircle->SetWorldPosition(aim);
    // One long step may carry it right across its aim.
    if (way.Length() <= std::max(hitRadius, speed * Time::Step())) ApplyHit();
    else TickLifetime();
}

void HomingMissile::TickLifetime() {
    _lifeTimer += Time::Step();
    if (_lifeTimer >= maxLife) ReturnToPool();
}

void HomingMissile::Steer(Vector way) {
    const Vector wanted = way + Turned(way.Normalized(), 90) * ComputeCurve(way.Length());
    const float goal = EZMath::Heading(wanted);
    const float heading = _velocity == Vector{}
                              ? goal
                              : EZMath::TurnedTowards(EZMath::Heading(_velocity), goal, turnRateDeg * Time::Step());
    _velocity = Turned({speed}, heading);
    Object().SetWorldPosition(WorldPosition() + _velocity * Time::Step());
    missileVisual->rotation = Rotation::AboutZ(heading);
}

void HomingMissile::ApplyHit() {
    _hasReachedTarget = true;
    hitbox->SetHitData(DrawHit(1));
    hitbox->SendHit();
    trailEffect->Stop();
    hitEffect->Play();
    Emit(_explosionSFX);
    targetCircle->SetActive(false);
    missileVisual->SetActive(false);
    ReturnToPoolAfter(1);
}
