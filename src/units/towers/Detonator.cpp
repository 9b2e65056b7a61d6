#include "units/towers/Detonator.h"
#include "combat/HittableTarget.h"
#include "combat/StatusPoolManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/feedback/DPIManager.h"
#include "toolkit/Texts.h"
#include "units/UnitCommon.h"
#include "units/towers/IceShatterEntity.h"

void UnitEntityDetonator::Describe(Description& unit) {
    ShooterUnit::Describe(unit);
    unit.Fields<&UnitEntityDetonator::ExplodeRadius>();
}

// Without a target the charge is spent all the same.
void UnitEntityDetonator::OnReadyFill() {
    FindTarget();
    OnActivate(nullptr);
}

Callback<HittableTarget&> UnitEntityDetonator::ExplodeHitHandler() {
    return {this, [this](HittableTarget& target) { OnExplodeHit(target); }};
}

int UnitEntityDetonator::ReasonsToGoOff(const EnemyEntity& enemy) const {
    return (ExplodeBurningEnemies && enemy.IsBurning()) +
           (ExplodedStunnedEnemies && enemy.HasStatus(StatusEffects::Stunned));
}

void UnitEntityDetonator::OnEnemyHit(RPGBullet&, EnemyEntity& enemy) {
    enemy.MarkToExplodeOnDeath(Damage(), ExplodeRadius, true, ExplodeHitHandler());
    if (ReasonsToGoOff(enemy) > 0) return SetOff(enemy, 1);
    if (DPIManager* words = DPIManager::Instance())
        words->ShowText(Translated("Unit.Detonator.Marked"), enemy.WorldPosition() + Vector{0, 1}, {1, 0, 0}, 0.75f, 1);
}

void UnitEntityDetonator::OnExplodeHit(HittableTarget& target) {
    FollowChain();
    EnemyEntity* enemy = target.EnemyEntity;
    if (!enemy || enemy->IsDead) return;
    SetOff(*enemy, ReasonsToGoOff(*enemy));  // takes its mark along, so its death adds no second blast
    if (ExplodedStunnedEnemies && enemy->HasStatus(StatusEffects::Stunned)) Finish(*enemy);
    if (!ShatterFrozenEnemies || !enemy->HasStatus(StatusEffects::Frozen)) return;
    Finish(*enemy);
    if (auto* ice = StatusPoolManager::GetIceShatterEntity(nullptr, enemy->WorldPosition())) ice->Shatter(*enemy);
}

// Each blast hits in the frame after the one that set it off: after a longer silence a new chain begins.
void UnitEntityDetonator::FollowChain() {
    if (Time::Frame() > _lastChainFrame + 2) _chain.clear();
    _lastChainFrame = Time::Frame();
}

// No more than so many times in the whole chain: the burning would set each other off for ever.
void UnitEntityDetonator::SetOff(EnemyEntity& enemy, int times) {
    FollowChain();
    while (std::ranges::count(_chain, &enemy, &Ref<EnemyEntity>::Get) < times) {
        _chain.emplace_back(enemy);
        enemy.Explode(Damage(), ExplodeRadius, ExplodeHitHandler());
    }
}

void UnitEntityDetonator::Finish(EnemyEntity& enemy) const {
    enemy.TakeHit({.damage = enemy.HittableTarget->HealthRemaining(), .knockBack = 1, .damagerUnit = UnitCommon});
}
