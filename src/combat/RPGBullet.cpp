#include "combat/RPGBullet.h"
#include "combat/BulletJobHandler.h"
#include "combat/HittableTarget.h"
#include "combat/RPGBulletShooter.h"
#include "combat/RPGCollider.h"
#include "render/Renderer.h"

void RPGBullet::Describe(Description& bullet) {
    bullet.Fields<&RPGBullet::CollideWith, &RPGBullet::Collider, &RPGBullet::HasInfinitePenetration,
                  &RPGBullet::penetration, &RPGBullet::ricochet, &RPGBullet::HitData, &RPGBullet::TravelSpeed,
                  &RPGBullet::InitialSpeed, &RPGBullet::IsAliveInfinitely, &RPGBullet::AliveDuration,
                  &RPGBullet::sprite, &RPGBullet::trailRenderer, &RPGBullet::faceDirection, &RPGBullet::directionFacer,
                  &RPGBullet::axisToFace, &RPGBullet::OnCollided, &RPGBullet::ezPoolObject>();
    bullet.Operations<&RPGBullet::Die>();
}

void RPGBullet::StartJourney(Vector startPosition, Vector endPosition, int ignoreTargetIdx) {
    _journey.End();
    Object().SetActive(true);
    Object().SetWorldPosition(startPosition);
    TravelDirection = (endPosition - startPosition).Normalized();
    AliveTimer = AliveDuration;
    StartSimulation(ignoreTargetIdx);
    FaceDirection();
    OnStartedJourney.Raise();
}

void RPGBullet::StartJourney(const RPGBulletShooter& shooter, const HittableTarget* target) {
    StartJourney(shooter.WorldPosition(), target);
}

void RPGBullet::StartJourney(Vector startPosition, const HittableTarget* target) {
    if (!target) return;
    CollideWith = target->Type;
    StartJourney(startPosition, target->WorldPosition());
}

void RPGBullet::StartJourney(Vector direction) {
    const Vector place = WorldPosition();
    StartJourney(place, place + direction);
}

void RPGBullet::StartSimulation(int ignoreTargetIdx) {
    IgnoreTargetIdx = ignoreTargetIdx;
    isAlive = true;
    BulletJobHandler::Register(*this);
}

// It may be switched on again before the next step, and flies on then.
void RPGBullet::OnDisable() {
    if (!_journey.IsOver() && !IsAliveInfinitely && !Object().IsDying())
        AliveTimer = BulletJobHandler::SecondsLeft(*this);
    _journey.End();
}

void RPGBullet::FaceDirection() {
    if (!faceDirection || !directionFacer) return;
    const SceneObject& own = Object();
    switch (axisToFace) {
    case Axis::X:
        return directionFacer->SetWorldRotation(Rotation::Look(own.Forward(), own.Up()) *
                                                Rotation::Between({1}, TravelDirection));
    case Axis::Y: return directionFacer->SetWorldRotation(Rotation::Look(own.Forward(), TravelDirection));
    case Axis::Z: return directionFacer->SetWorldRotation(Rotation::Look(TravelDirection, own.Up()));
    }
}

void RPGBullet::StopSimulation() {
    _journey.End();
    isAlive = false;
    if (trailRenderer) trailRenderer->Clear();
    OnCollided.RemoveAll();
    AliveTimer = 0;
    PenetrationRemaining = penetration;
    RicochetRemaining = ricochet;
    TravelSpeed = InitialSpeed;
    IgnoreTargetIdx = _collidedTarget = _nextTarget = -1;
}

void RPGBullet::Die() {
    StopSimulation();
    if (ezPoolObject) ezPoolObject->ReturnToPool();
    OnDied.Raise(*this);
}

void RPGBullet::WearColoursOf(const RPGBullet& other) {
    if (sprite && other.sprite) sprite->colour = other.sprite->colour;
    if (!trailRenderer || !other.trailRenderer) return;
    trailRenderer->from = other.trailRenderer->from;
    trailRenderer->to = other.trailRenderer->to;
}

void RPGBullet::SetPenetration(float value) { penetration = PenetrationRemaining = static_cast<int>(value); }
void RPGBullet::SetRicochet(float value) { ricochet = RicochetRemaining = static_cast<int>(value); }
