#include "combat/bosses/BossBehavior.h"
#include "combat/enemies/EnemyEntity.h"

void BossBehavior::OnWake() {
    enemyEntity = Get<EnemyEntity>();
    enemyEntity->OnInitializeEvent.Add<&BossBehavior::OnInitialize>(this);
    enemyEntity->OnReadyToAttackEvent.Add<&BossBehavior::OnReadyToAttack>(this);
    enemyEntity->OnDeathEvent.Add<&BossBehavior::EndAct>(this);
}

void BossBehavior::EndAct() {
    _act.Stop();
    OnDeath();
}
