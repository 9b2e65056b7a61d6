#include "combat/MovableJobHandler.h"

constexpr float ArrivalMargin = 0.001f;    // squared units
constexpr float PushStrength = 0.175f;

void MovableJobHandler::Register(Movable& movable) {
    if (MovableJobHandler* handler = Instance()) handler->_movables.emplace_back(movable);
}
void MovableJobHandler::Unregister(Movable& movable) {
    if (MovableJobHandler* handler = Instance()) Leave(handler->_movables, movable);
}

// All find their next place first, from where everybody stands now. Then they go there, from the last to the first: whoever arrives may
// start or stop others.
void MovableJobHandler::OnFrame() {
    if (isPaused) return;
    std::erase(_movables, nullptr);
    FillCrowd();
    _steps.clear();
    for (const Movable& movable : Living(_movables)) _steps.push_back(Walk(movable));
    for (size_t i = _steps.size(); i-- > 0;)
        if (_movables[i]) Apply(*_movables[i], _steps[i]);
}

void MovableJobHandler::FillCrowd() {
    _crowd.Clear();
    _owners.clear();
    for (const Movable& movable : Living(_movables)) {
        if (!movable.AvoidanceCollider) continue;
        _crowd.Add({.centre = movable.AvoidanceCollider->WorldPosition(), .radiusSquared = movable.AvoidanceCollider->CollisionRadiusSquared()});
        _owners.push_back(&movable);
    }
    _crowd.Build();
}

// A step is never cut short: a fast one carries it past its goal.
MovableJobHandler::Step MovableJobHandler::Walk(const Movable& movable) const {
    const Vector from = movable.WorldPosition();
    Step step{from, from, false};
    if (movable.IsPaused()) return step;
    const float length = movable.Speed * Time::Step(), stopDistanceSquared = movable.stopDistance * movable.stopDistance;
    const auto walkTowards = [&](Vector goal, float nearEnough) {
        const bool isThere = (goal - from).SquaredLength() <= nearEnough;
        if (!isThere) step.to += (goal - from).Normalized() * length;
        return isThere;
    };
    switch (movable.MovementMode) {
    case Movable::Mode::Static: break;
    case Movable::Mode::Direction: step.to += movable._direction * length; break;
    case Movable::Mode::Destination: step.hasArrived = walkTowards(movable._destination, stopDistanceSquared + ArrivalMargin); break;
    case Movable::Mode::Follow: walkTowards(movable._followTarget ? movable._followTarget->WorldPosition() : from, stopDistanceSquared); break;
    }
    if (movable.AvoidanceCollider && !movable.IsKinematic) step.to += Push(movable, from);
    if (movable.FreezePosX) step.to.x = from.x;
    if (movable.FreezePosY) step.to.y = from.y;
    if (movable.FreezePosZ) step.to.z = from.z;
    return step;
}

Vector MovableJobHandler::Push(const Movable& movable, Vector place) const {
    Vector push;
    const Outline own{.centre = place, .radiusSquared = movable.AvoidanceCollider->CollisionRadiusSquared()};
    bool hasMetItself = false;
    for (const uint32_t number : _crowd.Touching(own)) {
        const Movable& other = *_owners[number];
        if (&other == &movable) {
            hasMetItself = true;
            continue;
        }
        const Vector away = place - _crowd.At(number).centre;
        const float distanceSquared = away.SquaredLength(), room = 2 * (own.radiusSquared + other.AvoidanceCollider->CollisionRadiusSquared());
        // Two at the very same place part sideways, the earlier one to the left.
        const Vector direction = distanceSquared > 0 ? away / std::sqrt(distanceSquared) : Vector{hasMetItself ? -1.f : 1.f};
        push += direction * (other.Weight / (movable.Weight + other.Weight + 0.001f) * ((room - distanceSquared) * PushStrength));
    }
    return push;
}

void MovableJobHandler::Apply(Movable& movable, const Step& step) const {
    if (movable.IsPaused() || std::isnan(step.to.x)) return;
    const float length = movable.Speed * Time::Step();
    movable.Object().SetWorldPosition(step.to);
    movable.SetSpeedPercent(length > 0 ? (step.to - step.from).Length() / length : 0);
    if (!step.hasArrived || movable.HasReachedDestination) return;
    movable.HasReachedDestination = true;
    movable.ReachedDestination.Raise(movable);
}
