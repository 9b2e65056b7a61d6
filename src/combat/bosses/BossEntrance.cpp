#include "combat/bosses/BossEntrance.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"

void BossEntrance::Describe(Description& entrance) { entrance.Required<&BossEntrance::_guardVfx>(); }

void BossEntrance::SetUntouchable(bool isUntouchable) {
    enemyEntity->HittableTarget->SetPaused(isUntouchable);
    if (isUntouchable) _guardVfx->Play();
    else _guardVfx->Stop();
}
