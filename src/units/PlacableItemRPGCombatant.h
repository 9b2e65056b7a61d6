#pragma once
#include "render/Renderer.h"

class HittableTarget;
class RPGBullet;

struct ShooterCombatant {
    static void Describe(Description& combatant);
    Ref<class RPGBulletShooter> shooter;
    Ref<class RPGBulletSplitterOnCollision> bulletSplitter;
    Ref<ParticleEffect> muzzleVfx;
};

// Lets a tower's shooters fire at its target whenever it fires, once or in a burst.
class PlacableItemRPGCombatant : public Component {
public:
    static void Describe(Description& combatant);

private:
    void OnWake() override;
    void OnActivated();
    void Shoot();
    void OnBulletSpawned(RPGBullet& bullet);
    void OnBulletCollided(RPGBullet& bullet, HittableTarget& target);

    Ref<class UnitBase> unitBase;
    Ref<SceneObject> shooterRoot;  // shooters beside it aim as much beside the target
    float pushbackMultiplier = 1;
    int burstCount = 1;
    float burstInterval = 0.1f;  // real seconds
    std::vector<ShooterCombatant> shooterCombatants;
};
