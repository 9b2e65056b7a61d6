#pragma once
#include "units/BulletBase.h"
#include "units/UnitBase.h"

// Sends out blades that circle around it, farther and farther. It needs no target.
class UnitEntityRebounder : public UnitBase {
public:
    static void Describe(Description& unit);

    int bladeCount = 2;
    float RotationSpeedIncreasePercent = 0;  // of new blades

private:
    void OnReadyFill() override;
    Ref<EzPool> _rotatingBlade;
    Ref<SceneObject> _spawnPoint;
};

// One of them. It hits whoever it touches, until its time or the wave is over.
class Rebounder : public BulletBase {
public:
    static void Describe(Description& blade);
    void Move(Vector center);
    void SetPhase(float radians) { _phaseOffset = radians; }
    void IncreaseRotationSpeedByPercentage(float percentage) { _rotationSpeedIncreasePercent = percentage; }
    float GetRotationSpeed() const { return _rotationSpeed * (1 + _rotationSpeedIncreasePercent / 100); }

private:
    void OnWake() override;
    void OnFrame() override;
    void OnRPGTriggerEnter(HittableTarget& target) override { HitInPassing(target, 0); }

    Ref<SceneObject> _holder;
    float _rotationSpeed = 1;  // radians a second
    float _offsetSpeed = 1;    // units a second by which its circle widens
    float _startRadius = 0.5f;
    float _lifeSeconds = 20;
    float _phaseOffset = 0, _rotationSpeedIncreasePercent = 0;
    Vector _center;
    float _age = 0;
};
