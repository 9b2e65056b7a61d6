#pragma once
#include "combat/RPGCollider.h"

class HittableTarget;

// Where a collider is and how large, copied out of the scene so that thousands of tests run on plain numbers.
struct Outline {
    static Outline Of(const RPGCollider& collider) { return Of(collider, collider.WorldPosition()); }
    static Outline Of(const RPGCollider& collider, Vector centre);  // as its owner carries it
    static Outline Box(Vector centre, Vector halfSize, Rotation rotation);

    Vector centre;
    float radiusSquared = 0;  // of a sphere, or of a somewhat larger one around a box
    bool isBox = false;
    Vector halfSize;  // of a box, before it is turned
    Rotation rotation;
};

// Who touches whom. Spheres are generous: up to the root of twice the sum of their squared radii.
namespace RPGPhysics {
bool IsSphereInsideSphere(const Outline& sphere, const Outline& other);
bool IsBoxInsideSphere(const Outline& box, const Outline& sphere);
bool IsBoxInsideBox(const Outline& box, const Outline& other);
bool IsOverlapping(const Outline& one, const Outline& other);

bool IsOverlapping(const RPGCollider& scanner, const RPGCollider& target);
bool IsOverlapping(Vector position, float radius, const RPGCollider& target);
// All of that side, whether paused or not, as they stand now.
std::vector<Ref<HittableTarget>> GetOverlappingEnemies(const RPGCollider& collider);
std::vector<Ref<HittableTarget>> GetOverlappingEnemies(Vector position, float radius);
std::vector<Ref<HittableTarget>> GetOverlappingPlayers(const RPGCollider& collider);
std::vector<Ref<HittableTarget>> GetOverlappingPlayers(Vector position, float radius);
}
