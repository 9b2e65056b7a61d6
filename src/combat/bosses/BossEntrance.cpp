#include "combat/bosses/BossEntrance.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"

void BossEntrance::Describe(Description& entrance) {
    entrance.Required<&BossEntrance::_guardVfx>();
    entrance.Fields<&BossEntrance::_shortestStand>();
}

void BossEntrance::OnWake() {
    BossBehavior::OnWake();
    enemyEntity->HittableTarget->OnGotHit.Add<&BossEntrance::StandFirm>(this);
}

void BossEntrance::Begin() {
    _isEntering = true;
    SetUntouchable(true);
}

void BossEntrance::OnReadyToAttack() {
    if (!std::exchange(_isEntering, false)) return;
    SetUntouchable(false);
    _stand.Start(_shortestStand);
}

void BossEntrance::OnDeath() {
    _stand.Stop(false);
    if (std::exchange(_isEntering, false)) SetUntouchable(false);
}

void BossEntrance::SetUntouchable(bool isUntouchable) {
    enemyEntity->HittableTarget->SetPaused(isUntouchable);
    if (isUntouchable) _guardVfx->Play();
    else _guardVfx->Stop();
}

// The health that he must have left shrinks with the time that he still has to stand.
void BossEntrance::StandFirm(const HitData&) {
    HittableTarget& target = *enemyEntity->HittableTarget;
    const float least = target.MaxHealth() * _stand.TimeLeft() / _shortestStand;
    if (target.HealthRemaining() < least) target.SetHealthRemaining(least);
}
