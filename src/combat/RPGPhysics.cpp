#include "combat/RPGPhysics.h"
#include "combat/HittableTargetManager.h"

Outline Outline::Of(const RPGCollider& collider, Vector centre) {
    const Vector scale = collider.Object().WorldScale();
    if (collider.CollisionShape == RPGCollider::Shape::Box)
        return Box(centre, collider.CollisionBounds() * 0.5f * scale, collider.Object().WorldRotation());
    return {.centre = centre, .radiusSquared = collider.CollisionRadiusSquared() * (scale.x * scale.x)};
}

Outline Outline::Box(Vector centre, Vector halfSize, Rotation rotation) {
    return {.centre = centre,
            .radiusSquared = halfSize.SquaredLength() * 1.002f,
            .isBox = true,
            .halfSize = halfSize,
            .rotation = rotation};
}

bool RPGPhysics::IsSphereInsideSphere(const Outline& sphere, const Outline& other) {
    return (other.centre - sphere.centre).SquaredLength() <= 2 * (sphere.radiusSquared + other.radiusSquared);
}

// Compares the sphere with the point of the box that is nearest to it.
bool RPGPhysics::IsBoxInsideSphere(const Outline& box, const Outline& sphere) {
    const Vector place = box.rotation.Inverse().Turn(sphere.centre - box.centre);
    const auto within = [](float value, float limit) {
        return value < -limit ? -limit : value < limit ? value : limit;
    };
    const Vector nearest{within(place.x, box.halfSize.x), within(place.y, box.halfSize.y),
                         within(place.z, box.halfSize.z)};
    return (place - nearest).SquaredLength() <= sphere.radiusSquared;
}

// Looks for an axis on which their shadows don't touch: one of their own, or one across an edge of each.
bool RPGPhysics::IsBoxInsideBox(const Outline& box, const Outline& other) {
    const auto axesOf = [](const Outline& outline) {
        return std::array{outline.rotation.Turn({1}), outline.rotation.Turn({0, 1}), outline.rotation.Turn({0, 0, 1})};
    };
    const auto axesA = axesOf(box), axesB = axesOf(other);
    const std::array a{box.halfSize.x, box.halfSize.y, box.halfSize.z},
        b{other.halfSize.x, other.halfSize.y, other.halfSize.z};
    const Vector between = other.centre - box.centre;

    float cosines[3][3], spans[3][3], t[3];  // spans: a little more, so that nearly parallel edges don't part them
    for (size_t i = 0; i < 3; ++i) {
        t[i] = Dot(axesA[i], between);
        for (size_t m = 0; m < 3; ++m) {
            cosines[i][m] = Dot(axesA[i], axesB[m]);
            spans[i][m] = std::abs(cosines[i][m]) + 0.0001f;
        }
    }
    for (size_t i = 0; i < 3; ++i) {
        const float shadowOfB = b[0] * spans[i][0] + b[1] * spans[i][1] + b[2] * spans[i][2],
                    shadowOfA = a[0] * spans[0][i] + a[1] * spans[1][i] + a[2] * spans[2][i];
        if (std::abs(t[i]) > a[i] + shadowOfB || std::abs(Dot(axesB[i], between)) > shadowOfA + b[i]) return false;
    }
    for (size_t i = 0; i < 3; ++i)
        for (size_t m = 0; m < 3; ++m) {
            const size_t i1 = (i + 1) % 3, i2 = (i + 2) % 3, m1 = (m + 1) % 3, m2 = (m + 2) % 3;
            const float shadows =
                a[i1] * spans[i2][m] + a[i2] * spans[i1][m] + b[m1] * spans[i][m2] + b[m2] * spans[i][m1];
            if (std::abs(t[i1] * cosines[i2][m] - t[i2] * cosines[i1][m]) > shadows) return false;
        }
    return true;
}

bool RPGPhysics::IsOverlapping(const Outline& one, const Outline& other) {
    if (!one.isBox) return other.isBox ? IsBoxInsideSphere(other, one) : IsSphereInsideSphere(one, other);
    return other.isBox ? IsBoxInsideBox(other, one) : IsBoxInsideSphere(one, other);
}

bool RPGPhysics::IsOverlapping(const RPGCollider& scanner, const RPGCollider& target) {
    return IsOverlapping(Outline::Of(scanner), Outline::Of(target));
}
bool RPGPhysics::IsOverlapping(Vector position, float radius, const RPGCollider& target) {
    return IsOverlapping({.centre = position, .radiusSquared = radius * radius}, Outline::Of(target));
}

static std::vector<Ref<HittableTarget>> OverlappingTargets(const Outline& outline, Team team) {
    std::vector<Ref<HittableTarget>> overlapping;
    if (const auto* manager = HittableTargetManager::Instance())
        for (HittableTarget& target : Living(manager->Targets(team)))
            if (target.Collider && RPGPhysics::IsOverlapping(outline, Outline::Of(*target.Collider)))
                overlapping.emplace_back(target);
    return overlapping;
}
static Outline Circle(Vector centre, float radius) { return {.centre = centre, .radiusSquared = radius * radius}; }
std::vector<Ref<HittableTarget>> RPGPhysics::GetOverlappingEnemies(const RPGCollider& collider) {
    return OverlappingTargets(Outline::Of(collider), Team::Enemy);
}
std::vector<Ref<HittableTarget>> RPGPhysics::GetOverlappingEnemies(Vector position, float radius) {
    return OverlappingTargets(Circle(position, radius), Team::Enemy);
}
std::vector<Ref<HittableTarget>> RPGPhysics::GetOverlappingPlayers(const RPGCollider& collider) {
    return OverlappingTargets(Outline::Of(collider), Team::Player);
}
std::vector<Ref<HittableTarget>> RPGPhysics::GetOverlappingPlayers(Vector position, float radius) {
    return OverlappingTargets(Circle(position, radius), Team::Player);
}
