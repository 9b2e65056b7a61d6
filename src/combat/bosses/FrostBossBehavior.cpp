#include "combat/bosses/FrostBossBehavior.h"
#include "battle/WallManager.h"
#include "battle/board/GridManager.h"
#include "combat/bosses/BossMoves.h"
#include "combat/bosses/JumpBullet.h"
#include "combat/enemies/EnemyAttackSystemBase.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "toolkit/EZMath.h"
#include "toolkit/EzPool.h"
#include "toolkit/VNTExtension.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"

void FrostBossBehavior::Describe(Description& frost) {
    using Frost = FrostBossBehavior;
    frost.Required<&Frost::iceShards, &Frost::baseDamageBulletPool>();
    frost.Fields<&Frost::unitFreezeBulletPool, &Frost::movementScatter, &Frost::freezeDuration, &Frost::shootInterval,
                 &Frost::_shootSfx, &Frost::_freezeSfx>();
}

void FrostBossBehavior::OnInitialize() {
    shootBase = true;
    ResetIceShards();
}

void FrostBossBehavior::OnReadyToAttack() {
    enemyEntity->LeaveRoad();
    _act = KeepShooting();
    _wandering = Wander();
}

void FrostBossBehavior::OnDeath() { _wandering.Stop(); }

Routine FrostBossBehavior::Wander() {
    for (const Vector home = WorldPosition();;) co_await MoveToRandomPosition(home);
}

Routine FrostBossBehavior::MoveToRandomPosition(Vector home) const {
    enemyEntity->AnimPlayWalk();
    return BossMoves::Glide(enemyEntity, VectorUtils::Scattered(home, movementScatter), Random::Between(2.f, 4.f),
                            Linear);
}

Routine FrostBossBehavior::KeepShooting() {
    for (;; co_await GameSeconds(shootInterval)) OnShootTimerFinished();
}

void FrostBossBehavior::OnShootTimerFinished() {
    enemyEntity->AnimPlayAttack();
    if (availableIceShards.empty()) return ResetIceShards();
    SceneObject& shard = LowestIceShard();
    Tweens::KillAll(shard);
    shard.scale = {};
    if (availableIceShards.empty()) After(0.5f, [this] { ResetIceShards(); });
    Emit(_shootSfx);
    if (shootBase || !unitFreezeBulletPool) ShootBaseDamager(shard.WorldPosition());
    else ShootUnitFreezer(shard.WorldPosition());
    shootBase = !shootBase;
}

SceneObject& FrostBossBehavior::LowestIceShard() {
    const auto lowest = std::ranges::min_element(availableIceShards, {},
                                                 [](const SceneObject* shard) { return shard->WorldPosition().y; });
    SceneObject& shard = **lowest;
    availableIceShards.erase(lowest);
    return shard;
}

void FrostBossBehavior::ResetIceShards() {
    if (enemyEntity->IsDead) return;
    availableIceShards = iceShards;
    for (size_t i = 0; i < iceShards.size(); ++i)
        Tween::Scale(*iceShards[i], 1, 0.3f).After(0.125f * static_cast<float>(i)).Along(OutBack);
}

void FrostBossBehavior::ShootBaseDamager(Vector from) {
    const Vector goal{WorldPosition().x, EnemyManager::Instance()->TargetPosition->WorldPosition().y};
    const auto strike = [damage = enemyEntity->AttackSystem->Damage](EnemyBullet& shard) {
        if (auto* wall = WallManager::Instance()) wall->OnTakeDamage(damage, shard.WorldPosition());
    };
    JumpBullet::Throw(*baseDamageBulletPool, from, goal, {this, strike});
}

void FrostBossBehavior::ShootUnitFreezer(Vector from) {
    const auto* board = GridManager::Instance();
    auto units = board ? board->Pieces(BlockType::Unit) : std::vector<Ref<PlacableItem>>{};
    std::erase_if(units, [](const PlacableItem* unit) { return unit->Get<UnitBase>()->IsFrozen(); });
    const PlacableItem* drawn = VNTExtension::GetRandom(units);
    const Ref<UnitBase> victim = drawn ? drawn->Get<UnitBase>() : nullptr;
    if (!victim) return;
    const auto freeze = [this, victim](EnemyBullet&) {
        if (victim) victim->Freeze(freezeDuration);
        Emit(_freezeSfx);
    };
    JumpBullet::Throw(*unitFreezeBulletPool, from, victim->WorldPosition(), {this, freeze});
}
