#pragma once
#include "physics/Collider.h"
#include "toolkit/Timer.h"

// Components that move or turn their object after another one.

// Leaves its parent when it starts, and from then on goes where that goes, upright.
class FollowParent : public Component {
public:
    static void Describe(Description& follower);
    void Init();
    void Deactivate();  // back to the parent, at its place

private:
    void OnStart() override { Init(); }
    void OnFrame() override;
    Ref<SceneObject> _targetTransform;
    bool _active = false;
};

// Keeps its distance to the target.
class FollowTransform : public Component {
public:
    static void Describe(Description& follower);
    void SetOffset();  // to what it is now
    void SetTargetWithoutOffset(SceneObject* target);
    void SetTargetWithOffset(SceneObject* target);

protected:
    void OnWake() override { SetOffset(); }
    Ref<SceneObject> _target;
    Vector _offset;

private:
    void OnFrame() override;
};

// The same for chosen axes, in the fixed step.
class FollowTransformXYZ : public FollowTransform {
public:
    static void Describe(Description& follower);

private:
    void OnFrame() override {}
    void OnFixedStep() override;
    bool _followX = false, _followY = false, _followZ = false;
};

// Always shows its face to the camera.
class LookAtCamera : public Component {
private:
    void OnFixedStep() override;
};

// Turns about an axis by the direction in which the target lies.
class LookAtTransform : public Component {
public:
    static void Describe(Description& looker);
    void SetTarget(SceneObject* target) { _target = target; }

private:
    void OnFrame() override;
    Vector _axis{0, 1, 0};
    Ref<SceneObject> _target;
};

// The same for a place.
class LookAtXZUI : public Component {
public:
    static void Describe(Description& looker);
    void SetTarget(Vector target) { _targetPos = target; }

private:
    void OnFrame() override;
    Ref<SceneObject> _ownPos;
    Vector _targetPos, _axis{0, 1, 0};
};

// Pushes a body towards a point near its target. The point is chosen when the target is set, at most once in the
// cooldown.
class MoveTowardsTarget : public Component {
public:
    static void Describe(Description& mover);
    void SetTarget(SceneObject* target);

private:
    void OnWake() override;
    void OnFixedStep() override;

    Ref<Body> _rb;
    Ref<SceneObject> _target;
    float _speed = 3;  // units a second
    Vector _targetScatter, _scatterOffset;
    bool _isScatterSigned = false;
    float _scatterRefreshCooldown = 1;  // seconds
    Vector _targetPosition;
    Ref<Timer> _scatterCooldownTimer;
};
