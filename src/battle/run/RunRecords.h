#pragma once
#include "battle/run/KeptInRun.h"
#include "scene/SceneObject.h"

class EnemyEntity;

// Books what follows from the hits and deaths of a fight beside the fight itself: damage and kills by tower, and what
// an enemy drops. The idle board's target is hit for the records, too.
class RunRecords : public Component, public KeptInRun {
public:
    void Keep(RunRecord& run) override { KeepCounts(run); }
    static void KeepCounts(RunRecord& run);

private:
    void OnWake() override;
    void OnEnemyGotHit(EnemyEntity& enemy);
    void OnEnemyDied(EnemyEntity& enemy);
};
