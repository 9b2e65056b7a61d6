#pragma once
#include "units/towers/AreaTower.h"

class GlueEntity;

// Its blobs leave puddles of glue.
class UnitEntityGlue : public AreaTower {
public:
    static void Describe(Description& unit);

    Event<GlueEntity&> OnGlueEntitySpawnEvent;

private:
    void OnBulletReachedEnd(Vector place) override;
    Ref<EzPool> gluePool;
};

// Hits all who stand there as it lands. Ordinary enemies in it are stuck for as long as it lasts, and hit once more.
class GlueEntity : public BulletBase {
public:
    static void Describe(Description& puddle);
    void StartGlue();

    Event<EnemyEntity&> OnGlueEnemyEvent;  // as one steps in, and at each pulse; its handlers go when it dries

private:
    void OnWake() override;
    void OnRPGTriggerEnter(HittableTarget& target) override;
    void OnHitboxHitSuccess(HittableTarget& target) override;  // of a pulse, which does no harm
    float Duration() const;
    EnemyEntity* GluableEnemy(const HittableTarget& target) const;
    void Glue(EnemyEntity& enemy);
    void Kill();

    float totalDuration = 3;    // seconds, of a tower without a duration of its own
    Ref<SceneObject> maskRoot;  // all that grows with it: its picture, its trigger and its pulse
    Vector maskScale{1, 0.7f, 1};
    Ref<Hitbox> directHitHitbox;
    Ref<ParticleEffect> poisonVfx, endVfx;
    std::vector<Ref<EnemyEntity>> _enemyEntities;  // who has had that further hit
    KTimer _timer{*this};
};
