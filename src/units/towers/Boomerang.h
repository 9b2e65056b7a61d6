#pragma once
#include "units/BulletBase.h"
#include "units/UnitBase.h"

// Throws its boomerang along a loop that is never the same and always ends at home. It needs no target.
class UnitEntityBoomerang : public UnitBase {
public:
    static void Describe(Description& unit);

private:
    void OnReadyFill() override;
    std::vector<Vector> DrawLoop() const;

    float boomerangSpeed = 5;  // units a second
    Ref<class EzPool> boomerangPool;
    Ref<SceneObject> spawnPoint;
};

// Flies along a path and hits everybody it touches.
class PathBullet : public BulletBase {
public:
    static void Describe(Description& bullet);
    void Shoot(std::vector<Vector> path, float speed);
    void Kill();

private:
    void OnRPGTriggerEnter(HittableTarget& target) override;
    Ref<ParticleEffect> _trailEffect;
};
