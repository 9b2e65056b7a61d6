#pragma once
#include "scene/SceneObject.h"

// The shape that something has in the fight: a sphere, or a box that turns with its object. It sits at its owner's
// place.
class RPGCollider : public Component {
public:
    static void Describe(Description& collider);
    enum class Shape { Sphere, Box };

    void RefreshCollision();  // back to the size of the template
    void Reset() { RefreshCollision(); }
    void SetCollisionRadius(float radius);
    void SetCollisionRadiusValue(float radius);  // only for readers of the radius; what it touches stays the same
    void SetCollisionBounds(Vector bounds);      // likewise: a box touches by its template's size
    float GetCollisionRadius() const { return _currentCollisionRadius; }
    Vector GetCollisionBounds() const { return _currentCollisionBounds; }
    float CollisionRadiusSquared() const { return _collisionRadiusSquared; }
    Vector CollisionBounds() const { return collisionBounds; }

    Shape CollisionShape = Shape::Sphere;

private:
    void OnWake() override { RefreshCollision(); }

    float collisionRadius = 0.5f;
    float _currentCollisionRadius = 0.5f, _collisionRadiusSquared = 0.25f;
    Vector collisionBounds{1, 1, 1};  // full lengths
    Vector _currentCollisionBounds{1, 1, 1};
};
