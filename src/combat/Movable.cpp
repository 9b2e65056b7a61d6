#include "combat/Movable.h"
#include "animation/Animator.h"
#include "combat/MovableJobHandler.h"
#include "combat/RPGCollider.h"

void SpeedWiseAnimator::Describe(Description& speedWise) {
    speedWise.Fields<&SpeedWiseAnimator::animator, &SpeedWiseAnimator::paramFloat>();
}

void Movable::Describe(Description& movable) {
    ProcessedModule::Describe(movable);
    movable.Fields<&Movable::IsKinematic, &Movable::FreezePosX, &Movable::FreezePosY, &Movable::FreezePosZ,
                   &Movable::AvoidanceCollider, &Movable::StartMovingOnEnable, &Movable::MovementMode, &Movable::Speed,
                   &Movable::_direction, &Movable::Weight, &Movable::stopDistance, &Movable::speedWiseAnimator>();
}

void Movable::OnEnable() {
    if (StartMovingOnEnable) StartMoving();
}

void Movable::StartMoving() {
    if (_isRegistered || !Object().IsActiveInScene()) return;
    _isRegistered = true;
    MovableJobHandler::Register(*this);
}

void Movable::StopMoving() {
    if (!_isRegistered) return;
    _isRegistered = false;
    SetSpeedPercent(0);
    MovableJobHandler::Unregister(*this);
}

void Movable::SetDirection(Vector direction, float seconds) {
    _direction = direction;
    _secondsLeft = seconds;
    MovementMode = Mode::Direction;
    StartMoving();
}

void Movable::SetDestination(Vector destination) {
    _destination = destination;
    MovementMode = Mode::Destination;
    HasReachedDestination = false;
    StartMoving();
}

void Movable::SetFollowTarget(SceneObject* target) {
    _followTarget = target;
    if (!target) return;
    MovementMode = Mode::Follow;
    StartMoving();
}

void Movable::SetSpeedPercent(float percent) {
    _speedPercent = percent;
    if (speedWiseAnimator.animator) speedWiseAnimator.animator->SetFloat(speedWiseAnimator.paramFloat, percent);
    ChangedSpeedPercent.Raise();
}
