#pragma once
#include "base/Name.h"
#include "combat/ProcessedModule.h"

class Animator;
class RPGCollider;

// Shows in a figure's animation how fast it gets on.
struct SpeedWiseAnimator {
    static void Describe(Description& speedWise);

    Ref<Animator> animator;
    Name paramFloat;
};

// Walks in a direction, to a place or after somebody, and keeps its distance from the others. MovableJobHandler moves
// all of them together, once a frame.
class Movable : public ProcessedModule {
public:
    static void Describe(Description& movable);
    enum class Mode { Static, Direction, Destination, Follow };

    void StartMoving();  // from then on it moves by its mode, and is pushed by others in any
    void StopMoving();
    Vector Direction() const { return _direction; }
    // As long as it is per unit of speed, and for so many seconds; these three also start it.
    void SetDirection(Vector direction, float seconds = INFINITY);
    Vector Destination() const { return _destination; }
    void SetDestination(Vector destination);
    SceneObject* FollowTarget() const { return _followTarget; }
    void SetFollowTarget(SceneObject* target);  // with none it stands where it is
    float StopDistance() const { return stopDistance; }
    void SetStopDistance(float distance) { stopDistance = distance; }
    // How fast it really was in the last frame; 1 is its full speed.
    float SpeedPercent() const { return _speedPercent; }

    Mode MovementMode = Mode::Static;
    float Speed = 0.5f;        // units per second
    float Weight = 1;          // against others in the crowd
    bool IsKinematic = false;  // pushes others, but nobody pushes it
    bool FreezePosX = false, FreezePosY = false, FreezePosZ = false;
    bool StartMovingOnEnable = true;
    bool HasReachedDestination = false;
    Ref<RPGCollider> AvoidanceCollider;  // the room it needs; without one it walks through others

    Event<> ChangedSpeedPercent;
    Event<Movable&> ReachedDestination;  // once per destination

private:
    friend class MovableJobHandler;
    void OnEnable() override;
    void OnDisable() override { StopMoving(); }
    void SetSpeedPercent(float percent);

    SpeedWiseAnimator speedWiseAnimator;
    Vector _direction;
    float _secondsLeft = INFINITY;  // in that direction
    float _speedPercent = 0;
    Vector _destination;
    Ref<SceneObject> _followTarget;
    float stopDistance = 0.15f;
    bool _isRegistered = false;
};
