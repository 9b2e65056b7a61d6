#include "combat/MovableJobHandler.h"

constexpr float ArrivalMargin = 0.001f;  // squared units
constexpr float PushStrength = 0.175f;

void MovableJobHandler::Register(Movable& movable) {
    if (MovableJobHandler* handler = Instance()) handler->_movables.emplace_back(movable);
}
void MovableJobHandler::Unregister(Movable& movable) {
    if (MovableJobHandler* handler = Instance()) Leave(handler->_movables, movable);
}

// All find their next place first, from where everybody stands now. Then they go there, from the last to the first:
// whoever arrives may start or stop others.
void MovableJobHandler::OnFrame() {
    if (isPaused) return;
    std::erase(_movables, nullptr);
    _steps.clear();
    _crowd.Clear();
    _crowding.clear();
    for (const Movable& movable : Living(_movables)) {
        _steps.push_back(Walk(movable));
        if (movable.AvoidanceCollider) Crowd(movable);
    }
    _crowd.Build();
    for (uint32_t number = 0; number < _crowding.size(); ++number)
        if (_crowding[number].isPushed) _steps[_crowding[number].step].to += Push(number);
    for (size_t i = _steps.size(); i-- > 0;)
        if (_movables[i]) Apply(*_movables[i], _steps[i]);
}

// A step is never cut short: a fast one carries it past its goal.
MovableJobHandler::Step MovableJobHandler::Walk(const Movable& movable) const {
    const Vector from = movable.WorldPosition();
    Step step{from, from, false};
    if (movable.IsPaused()) return step;
    const float length = movable.Speed * Time::Step(),
                stopDistanceSquared = movable.stopDistance * movable.stopDistance;
    const auto walkTowards = [&](Vector goal, float nearEnough) {
        const bool isThere = (goal - from).SquaredLength() <= nearEnough;
        if (!isThere) step.to += (goal - from).Normalized() * length;
        return isThere;
    };
    switch (movable.MovementMode) {
    case Movable::Mode::Static: break;
    case Movable::Mode::Direction:
        step.to += movable._direction * (movable.Speed * std::min(Time::Step(), movable._secondsLeft));
        break;
    case Movable::Mode::Destination:
        step.hasArrived = walkTowards(movable._destination, stopDistanceSquared + ArrivalMargin);
        break;
    case Movable::Mode::Follow:
        walkTowards(movable._followTarget ? movable._followTarget->WorldPosition() : from, stopDistanceSquared);
        break;
    }
    return step;
}

void MovableJobHandler::Crowd(const Movable& movable) {
    const RPGCollider& room = *movable.AvoidanceCollider;
    const Vector place = &room.Object() == &movable.Object() ? _steps.back().from : room.WorldPosition();
    _crowd.Add({.centre = place, .radiusSquared = room.CollisionRadiusSquared()});
    _crowding.push_back(
        {static_cast<uint32_t>(_steps.size() - 1), movable.Weight, !movable.IsKinematic && !movable.IsPaused()});
}

// Each one touches himself, too. A processor can't foresee where among the others, so that contact is not skipped: it
// pushes by nothing.
Vector MovableJobHandler::Push(uint32_t number) const {
    Vector push;
    const float weight = _crowding[number].weight;
    const Outline own{.centre = _steps[_crowding[number].step].from, .radiusSquared = _crowd.At(number).radiusSquared};
    for (const uint32_t other : _crowd.TouchingInAnyOrder(own)) {
        const Outline& room = _crowd.At(other);
        const Vector away = own.centre - room.centre;
        const float distanceSquared = away.SquaredLength(),
                    overlap = 2 * (own.radiusSquared + room.radiusSquared) - distanceSquared;
        const auto isHimself = static_cast<float>(other == number);
        const float otherWeight = _crowding[other].weight * (1 - isHimself);
        const float strength = PushStrength * overlap * otherWeight, weights = weight + otherWeight + 0.001f;
        if (const float apart = distanceSquared + isHimself; apart > 0)
            push += away * (strength / (weights * std::sqrt(apart)));
        else push.x += (number < other ? -strength : strength) / weights;  // the earlier one parts to the left
    }
    return push;
}

void MovableJobHandler::Apply(Movable& movable, Step step) const {
    if (movable.IsPaused() || std::isnan(step.to.x)) return;
    if (movable.FreezePosX) step.to.x = step.from.x;
    if (movable.FreezePosY) step.to.y = step.from.y;
    if (movable.FreezePosZ) step.to.z = step.from.z;
    const float length = movable.Speed * Time::Step();
    movable._secondsLeft = std::max(movable._secondsLeft - Time::Step(), 0.f);
    movable.SetSpeedPercent(length > 0 ? (step.to - step.from).Length() / length : 0);
    movable.Object().SetWorldPosition(step.to);
    if (!step.hasArrived || movable.HasReachedDestination) return;
    movable.HasReachedDestination = true;
    movable.ReachedDestination.Raise(movable);
}
