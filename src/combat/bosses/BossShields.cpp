#include "combat/bosses/BossShields.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/Damagable.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"

void BossShieldEntity::OnOwnerDeath() { Get<HittableTarget>()->Unregister(); }

void BossShieldHolder::Describe(Description& holder) {
    holder.Required<&BossShieldHolder::_shields>();
    holder.Operations<&BossShieldHolder::ShowShields, &BossShieldHolder::HideShields>();
}

void BossShieldHolder::OnWake() {
    Object().GetInParents<EnemyEntity>()->OnDeathEvent.Add<&BossShieldHolder::HideShields>(this);
}

void BossShieldHolder::ShowShields() {
    for (BossShieldEntity& shield : Living(_shields)) {
        Tweens::KillAll(shield.Object());
        shield.Object().scale = {};
    }
    ScaleShields(1);
}

void BossShieldHolder::ScaleShields(float size) {
    for (size_t i = 0; i < _shields.size(); ++i) {
        Tweens::CompleteAll(_shields[i]->Object());
        Tween::Scale(_shields[i]->Object(), size, 0.2f).After(0.1f * static_cast<float>(i)).Along(OutBack);
    }
}

void BossPowerScaler::Describe(Description& scaler) {
    scaler.Fields<&BossPowerScaler::_hpMultiplier>();
    scaler.Operations<&BossPowerScaler::SetupValues>();
}

void BossPowerScaler::SetupValues() {
    const int loops = LevelProgressManager::Instance()->LoopCount;
    if (loops > 0) Get<Damagable>()->Health *= _hpMultiplier * static_cast<float>(loops);
}
