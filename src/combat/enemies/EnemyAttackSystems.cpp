#include "combat/enemies/EnemyAttackSystems.h"
#include "base/Random.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "battle/board/GridManager.h"
#include "combat/BulletJobHandler.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"

void EnemyShortRangeAttackSystem::Describe(Description& system) {
    EnemyAttackSystemBase::Describe(system);
    system.Fields<&EnemyShortRangeAttackSystem::_attackVfx>();
}

void EnemyShortRangeAttackSystem::Attack() {
    if (!MayStrike()) return;
    _attackVfx->Play();
    _enemyEntity->AnimPlayAttack();
    StrikeWall(WorldPosition(), _enemyEntity->HasStatus(StatusEffects::Inverted));
}

void EnemyLongRangeAttackSystem::Describe(Description& system) {
    EnemyAttackSystemBase::Describe(system);
    system.Fields<&EnemyLongRangeAttackSystem::_bulletSpawnPoint>();
}

void EnemyLongRangeAttackSystem::Attack() {
    if (!MayStrike()) return;
    _enemyEntity->AnimPlayAttack();
    ShootAtWall(BulletJobHandler::Instance()->EnemyBulletPool, *_bulletSpawnPoint);
}

void EnemySuicideAttackSystem::Attack() {
    if (!_enemyEntity->CanAttack()) return;
    const bool isInverted = _enemyEntity->HasStatus(StatusEffects::Inverted);
    _enemyEntity->HittableTarget->Die();
    StrikeWall(WorldPosition(), isInverted);
}

void EnemyArcaneMageAttackSystem::Describe(Description& system) {
    EnemyAttackSystemBase::Describe(system);
    system.Fields<
        &EnemyArcaneMageAttackSystem::_bulletSpawnPoint, &EnemyArcaneMageAttackSystem::_attackAnimLockDuration,
        &EnemyArcaneMageAttackSystem::_debuffDamageMultiplier, &EnemyArcaneMageAttackSystem::_debuffTriggerChance,
        &EnemyArcaneMageAttackSystem::_debuffDuration, &EnemyArcaneMageAttackSystem::_debuffApplyLimit>();
}

void EnemyArcaneMageAttackSystem::Attack() {
    if (!MayStrike()) return;
    WindUp(0.3f, _attackAnimLockDuration, [this] {
        ShootAtWall(BulletJobHandler::Instance()->ArcaneEnemyBulletPool, *_bulletSpawnPoint, [this] { DebuffCell(); });
    });
}

void EnemyArcaneMageAttackSystem::OnDisable() {
    Tweens::KillAll(*this);
    attackTimer.Stop(false);
}

static bool CanBeWeakened(const Cell* cell) {
    return cell && !cell->isBoundingCell && !cell->IsEntryPipe && !cell->HasDamageDebuff &&
           (!cell->CellBlock || cell->CellBlock->blockType == BlockType::Unit);
}

void EnemyArcaneMageAttackSystem::DebuffCell() {
    const GridManager* board = GridManager::Instance();
    if (!board || (_debuffApplyLimit >= 1 && _debuffAppliedCount >= _debuffApplyLimit)) return;
    if (Random::Value() > std::clamp(_debuffTriggerChance / 100, 0.0f, 1.0f)) return;
    const int count = static_cast<int>(board->AllCells.size());
    for (int draw = 0; draw < count; ++draw) {
        Cell* cell = board->AllCells[static_cast<size_t>(Random::Below(count))];
        if (!CanBeWeakened(cell)) continue;
        cell->ApplyDamageDebuff(_debuffDamageMultiplier, _debuffDuration);
        ++_debuffAppliedCount;
        return;
    }
}
