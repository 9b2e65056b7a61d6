#include "toolkit/motion/Followers.h"
#include "render/Camera.h"
#include "scene/Scenes.h"
#include "toolkit/EZMath.h"

void FollowParent::Describe(Description& follower) {
    follower.Operations<&FollowParent::Init, &FollowParent::Deactivate>();
}

void FollowParent::Init() {
    _targetTransform = Object().Parent();
    const Scene* scene = Object().GetInParents<Scene>();
    Object().SetParentKeepingPlace(scene ? scene->Object() : World::Current().Root());
    _active = true;
}

void FollowParent::OnFrame() {
    if (!_active || !_targetTransform) return;
    Object().SetWorldPosition(_targetTransform->WorldPosition());
    Object().SetWorldRotation(Rotation::Euler({0, _targetTransform->WorldRotation().Euler().y, 0}));
}

void FollowParent::Deactivate() {
    _active = false;
    if (_targetTransform) Object().SetParentKeepingPlace(*_targetTransform);
    Object().position = {};
}

void FollowTransform::Describe(Description& follower) { follower.Fields<&FollowTransform::_target>(); }
void FollowTransform::SetOffset() {
    if (_target) _offset = WorldPosition() - _target->WorldPosition();
}
void FollowTransform::SetTargetWithoutOffset(SceneObject* target) {
    _target = target;
    _offset = {};
}
void FollowTransform::SetTargetWithOffset(SceneObject* target) {
    _target = target;
    SetOffset();
}
void FollowTransform::OnFrame() {
    if (_target) Object().SetWorldPosition(_target->WorldPosition() + _offset);
}

void FollowTransformXYZ::Describe(Description& follower) {
    FollowTransform::Describe(follower);
    follower.Fields<&FollowTransformXYZ::_followX, &FollowTransformXYZ::_followY, &FollowTransformXYZ::_followZ>();
}
void FollowTransformXYZ::OnFixedStep() {
    if (!_target) return;
    const Vector own = WorldPosition(), followed = _target->WorldPosition() + _offset;
    Object().SetWorldPosition(
        {_followX ? followed.x : own.x, _followY ? followed.y : own.y, _followZ ? followed.z : own.z});
}

void LookAtCamera::OnFixedStep() {
    if (const Camera* camera = Camera::Main())
        Object().SetWorldRotation(Rotation::Look(WorldPosition() - camera->WorldPosition(), {0, 1, 0}));
}

void LookAtTransform::Describe(Description& looker) {
    looker.Fields<&LookAtTransform::_axis, &LookAtTransform::_target>();
}
void LookAtTransform::OnFrame() {
    if (_target)
        Object().SetWorldRotation(
            Rotation::Euler(_axis * EZMath::XZAngleDeg(_target->WorldPosition(), WorldPosition())));
}

void LookAtXZUI::Describe(Description& looker) {
    looker.Fields<&LookAtXZUI::_ownPos, &LookAtXZUI::_targetPos, &LookAtXZUI::_axis>();
}
void LookAtXZUI::OnFrame() {
    if (_ownPos)
        Object().SetWorldRotation(Rotation::Euler(_axis * EZMath::XZAngleDeg(_targetPos, _ownPos->WorldPosition())));
}

void MoveTowardsTarget::Describe(Description& mover) {
    using Self = MoveTowardsTarget;
    mover.Fields<&Self::_rb, &Self::_speed, &Self::_targetScatter, &Self::_scatterOffset, &Self::_isScatterSigned,
                 &Self::_scatterRefreshCooldown>();
}

void MoveTowardsTarget::OnWake() { _scatterCooldownTimer = Timer::CreateNew(Object(), _scatterRefreshCooldown); }

void MoveTowardsTarget::SetTarget(SceneObject* target) {
    _target = target;
    if (!target && _rb) _rb->velocity = {};
    if (!target || !_scatterCooldownTimer->IsFinished) return;
    _targetPosition = VectorUtils::Scattered(target->WorldPosition(), _targetScatter, _scatterOffset, _isScatterSigned);
    _scatterCooldownTimer->StartTimer();
}

void MoveTowardsTarget::OnFixedStep() {
    if (!_rb || !_target) return;
    const Vector place = _rb->WorldPosition();
    _rb->Object().SetWorldPosition(place + EZMath::GetDirection(_targetPosition, place) * _speed * Time::Step());
}
