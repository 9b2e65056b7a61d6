#pragma once
#include "rewards/RewardEvents.h"
#include "toolkit/Signal.h"

// The battle's counter of experience orbs, there from the first one on. They fly to it from where a wave ended.
class ExperienceOrbInGame : public Component {
public:
    static void Describe(Description& counter);

private:
    void OnStart() override;
    void ShowCount();
    void OnExpOrbSpawn(const ExpOrbSpawnEvent& earned);
    void OnArrival();

    Ref<SceneObject> expOrbRoot, moveTarget;
    Ref<SceneObject> orbSpawnPoint;  // when the enemy is gone
    Ref<class Label> expOrbText;
    float spawnRadius = 80;  // pixels
    float moveTime = 0.9f;   // real seconds
    Ref<Signal> orbSpawn;
    int _count = 0;  // earned in this run
};
