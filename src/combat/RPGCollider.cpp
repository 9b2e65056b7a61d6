#include "combat/RPGCollider.h"

void RPGCollider::Describe(Description& collider) {
    collider.Fields<&RPGCollider::CollisionShape, &RPGCollider::collisionRadius, &RPGCollider::collisionBounds>();
}

static float AtLeastNothing(float size) { return size > 0 ? size : 0; }  // also for what is no number

void RPGCollider::RefreshCollision() {
    SetCollisionRadius(collisionRadius);
    SetCollisionBounds(collisionBounds);
}

void RPGCollider::SetCollisionRadius(float radius) {
    SetCollisionRadiusValue(radius);
    _collisionRadiusSquared = _currentCollisionRadius * _currentCollisionRadius;
}

void RPGCollider::SetCollisionRadiusValue(float radius) { _currentCollisionRadius = AtLeastNothing(radius); }
void RPGCollider::SetCollisionBounds(Vector bounds) {
    _currentCollisionBounds = {AtLeastNothing(bounds.x), AtLeastNothing(bounds.y), AtLeastNothing(bounds.z)};
}
