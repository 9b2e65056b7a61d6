#include "combat/bosses/SummonerBossBehavior.h"
#include "combat/bosses/BossMoves.h"
#include "combat/bosses/MinionCaller.h"
#include "combat/enemies/EnemyEntity.h"

void SummonerBossBehavior::Describe(Description& summoner) {
    using Summoner = SummonerBossBehavior;
    summoner.Required<&Summoner::enemyToSpawn, &Summoner::shooterEnemyToSpawn>();
    summoner.Fields<&Summoner::spawnCount, &Summoner::spawnDelay, &Summoner::spawnInterval, &Summoner::spawnDistance,
                    &Summoner::OnSpawnEvent>();
}

void SummonerBossBehavior::OnReadyToAttack() {
    if (!_act.IsRunning()) _act = StartSpawning();
}

Routine SummonerBossBehavior::StartSpawning() {
    for (;;) {
        OnSpawnEvent.Raise();
        enemyEntity->AnimPlayAttack();
        for (int number = 0; number < spawnCount; ++number) {
            if (!Spawn(number)) co_return;
            co_await BossMoves::Rest(enemyEntity, spawnInterval);
        }
        co_await BossMoves::Rest(enemyEntity, spawnDelay);
        co_await NextFrame();
    }
}

bool SummonerBossBehavior::Spawn(int number) const {
    const float degrees = spawnCount > 1 ? 180 * static_cast<float>(number) / static_cast<float>(spawnCount - 1) : 90;
    return Get<MinionCaller>()->Call(number < spawnCount - 1 ? enemyToSpawn : shooterEnemyToSpawn,
                                     WorldPosition() + Turned({-spawnDistance, 0}, degrees));
}
