#pragma once
#include "combat/bosses/BossBehavior.h"
#include "scene/WiredEvent.h"

// From his stop line the boss calls volleys of minions onto a half ring below him, from his left to his right. The last
// one of each volley is a shooter.
class SummonerBossBehavior : public BossBehavior {
public:
    static void Describe(Description& summoner);

private:
    void OnReadyToAttack() override;
    Routine StartSpawning();
    bool Spawn(int number) const;

    Template<EnemyEntity> enemyToSpawn, shooterEnemyToSpawn;
    int spawnCount = 4;
    float spawnDelay = 10, spawnInterval = 0.5f;  // seconds between two volleys, and between two minions
    float spawnDistance = 1;
    WiredEvent<> OnSpawnEvent;  // a volley begins
};
