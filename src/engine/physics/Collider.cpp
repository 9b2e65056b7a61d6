#include "physics/Collider.h"
#include "scene/Time.h"
#include <algorithm>
#include <array>

static std::vector<Ref<Collider>> colliders;  // those that are switched on, the youngest last

void Collider::Describe(Description& collider) {
    collider.Fields<&Collider::shape, &Collider::offset, &Collider::size, &Collider::isTrigger, &Collider::pickOrder>();
}
void Collider::OnEnable() { colliders.emplace_back(this); }
void Collider::OnDisable() { std::erase(colliders, this); }

bool Collider::Has(Vector worldPoint) const {
    const Vector scale = Object().WorldScale();
    if (scale.x == 0 || scale.y == 0) return false;
    const Vector place = Object().ToLocal(worldPoint) - offset;
    if (shape == Shape::Disc) return place.x * place.x + place.y * place.y <= size.x * size.x / 4;
    return std::abs(place.x) <= size.x / 2 && std::abs(place.y) <= size.y / 2;
}

Vector Collider::ClosestPoint(Vector worldPoint) const {
    if (Has(worldPoint)) return worldPoint;
    Vector place = Object().ToLocal(worldPoint) - offset;
    place.z = 0;
    if (shape == Shape::Disc) place = place.Normalized() * (size.x / 2);
    else place = {std::clamp(place.x, -size.x / 2, size.x / 2), std::clamp(place.y, -size.y / 2, size.y / 2)};
    return Object().ToWorld(place + offset);
}

// Two shapes lie apart if a line can be drawn between them; for boxes it then runs along one of their sides.
static bool IsBetween(const std::array<Vector, 4>& box, const std::array<Vector, 4>& other) {
    for (size_t side = 0; side < 2; ++side) {
        const Vector across = box[side + 1] - box[side];
        const auto reach = [across](const std::array<Vector, 4>& corners) {
            float low = Dot(corners[0], across), high = low;
            for (const Vector corner : corners) {
                low = std::min(low, Dot(corner, across));
                high = std::max(high, Dot(corner, across));
            }
            return std::pair(low, high);
        };
        const auto [low, high] = reach(box);
        const auto [otherLow, otherHigh] = reach(other);
        if (high < otherLow || otherHigh < low) return true;
    }
    return false;
}

static std::array<Vector, 4> Corners(const Collider& box) {
    const auto at = [&](float x, float y) {
        Vector corner = box.Object().ToWorld(box.offset + Vector{x * box.size.x / 2, y * box.size.y / 2});
        corner.z = 0;
        return corner;
    };
    return {at(-1, -1), at(1, -1), at(1, 1), at(-1, 1)};
}

bool Collider::Touches(const Collider& other) const {
    if (shape == Shape::Box && other.shape == Shape::Box) {
        const auto mine = Corners(*this), theirs = Corners(other);
        return !IsBetween(mine, theirs) && !IsBetween(theirs, mine);
    }
    if (shape == Shape::Box) return other.Touches(*this);
    Vector way = other.ClosestPoint(Object().ToWorld(offset)) - Object().ToWorld(offset);
    way.z = 0;
    return way.Length() <= size.x / 2 * std::abs(Object().WorldScale().x);
}

void Body::Describe(Description& body) {
    body.Fields<&Body::velocity, &Body::turningSpeed, &Body::damping, &Body::turningDamping, &Body::mass,
                &Body::isKinematic>();
    body.wakeOrder = 1000;
}

void Body::Push(Vector impulse) {
    if (!isKinematic) velocity += impulse / mass;
}

void Body::OnFixedStep() {
    const float step = Time::Step();
    if (!isKinematic) {
        velocity = velocity * std::max(0.f, 1 - damping * step);
        turningSpeed *= std::max(0.f, 1 - turningDamping * step);
    }
    if (velocity != Vector{}) Object().SetWorldPosition(WorldPosition() + velocity * step);
    if (turningSpeed != 0) Object().rotation = Rotation::AboutZ(turningSpeed * step) * Object().rotation;
    FindTouches();
}

static bool StillTouch(const Collider* own, const Collider* other) {
    return own && other && own->IsRunning() && other->IsRunning() && own->Touches(*other);
}

void Body::EndTouches(bool all) {
    const auto known = _touches;
    for (const auto& [own, other] : known) {
        if (!all && StillTouch(own, other)) continue;
        std::erase(_touches, std::pair(own, other));
        if (own && other) own->OnTouchEnd.Raise(*other);
        if (own && other) other->OnTouchEnd.Raise(*own);
    }
}
void Body::OnDisable() { EndTouches(true); }

void Body::FindTouches() {
    EndTouches(false);
    const auto mine = Object().GetAllInChildren<Collider>();
    const auto others = colliders;
    for (Collider& own : Living(mine))
        for (Collider& other : Living(others)) {
            if (!own.IsRunning() || !other.IsRunning() || other.Object().IsChildOf(Object())) continue;
            const std::pair<Ref<Collider>, Ref<Collider>> touch(own, other);
            if (std::ranges::find(_touches, touch) != _touches.end() || !own.Touches(other)) continue;
            if (const Body* its = other.Object().GetInParents<Body>();
                its && std::ranges::find(its->_touches, std::pair(touch.second, touch.first)) != its->_touches.end())
                continue;
            _touches.push_back(touch);
            own.OnTouchBegin.Raise(other);
            if (touch.first && touch.second) other.OnTouchBegin.Raise(own);
        }
}

std::vector<Ref<Collider>> Physics::AllAt(Vector worldPoint, std::initializer_list<Name> layers) {
    std::vector<Ref<Collider>> found;
    for (size_t i = colliders.size(); i-- > 0;) {
        Collider& collider = *colliders[i].Get();
        if (layers.size() && std::ranges::find(layers, collider.Object().layer) == layers.end()) continue;
        if (!collider.Has(worldPoint)) continue;
        const auto next = std::ranges::upper_bound(found, collider.pickOrder, std::greater(),
                                                   [](const Ref<Collider>& known) { return known->pickOrder; });
        found.insert(next, collider);
    }
    return found;
}

Collider* Physics::At(Vector worldPoint, std::initializer_list<Name> layers) {
    const auto all = AllAt(worldPoint, layers);
    return all.empty() ? nullptr : all[0].Get();
}
