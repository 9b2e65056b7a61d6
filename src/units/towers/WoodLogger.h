#pragma once
#include "units/BulletBase.h"
#include "units/UnitBase.h"

// Rolls logs straight up the whole field. It needs no target.
class UnitEntityWoodLogger : public UnitBase {
public:
    static void Describe(Description& unit);

    float ScaleChance = 0;               // of an enlarged log, 0 to 1
    Vector MinMaxScaleMultiplier{1, 1};  // the size of an ordinary and of an enlarged one

private:
    void OnReadyFill() override;
    Ref<class EzPool> bulletPool;
    Ref<SceneObject> spawnPoint;
    Ref<ParticleEffect> muzzleVfx;
};

class WoodLogBullet : public BulletBase {
public:
    static void Describe(Description& log);
    void Shoot(float size);
    void Kill();
    void SetTrailColor() override;

private:
    void OnRPGTriggerEnter(HittableTarget& target) override;
    Ref<SceneObject> visualRoot;
    Ref<SpriteRenderer> glow;
    Ref<ParticleEffect> trailEffect;
};
