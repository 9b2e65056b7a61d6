#include "combat/enemies/EnemyAttackSystemBase.h"
#include "battle/WallManager.h"
#include "combat/enemies/EnemyBullet.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"

void EnemyAttackSystemBase::Describe(Description& system) {
    system.Fields<&EnemyAttackSystemBase::_enemyEntity, &EnemyAttackSystemBase::AttackDistance,
                  &EnemyAttackSystemBase::AttackDelay, &EnemyAttackSystemBase::Damage>();
}

void EnemyAttackSystemBase::OnWake() {
    if (!_enemyEntity) _enemyEntity = Get<EnemyEntity>();
    attackTimer.Finished.Add<&EnemyAttackSystemBase::Attack>(this);
    _enemyEntity->OnFrozenStateChangeEvent.Add<&EnemyAttackSystemBase::OnFrozenStateChanged>(this);
}

void EnemyAttackSystemBase::OnStart() {
    _enemyEntity->OnReadyToAttackEvent.Add<&EnemyAttackSystemBase::Attack>(this);
    _enemyEntity->OnDeathEvent.Add<&EnemyAttackSystemBase::OnDeath>(this);
}

bool EnemyAttackSystemBase::MayStrike() {
    if (!attackTimer.IsFinished()) return false;
    attackTimer.Start(AttackDelay);
    return _enemyEntity->CanAttack();
}

void EnemyAttackSystemBase::WindUp(float strikeDelay, float animationLockDuration, std::function<void()> strike) {
    _enemyEntity->AnimPlayAttack();
    _enemyEntity->SetAnimatorVelocity(1);
    _animationLock.Kill();
    _animationLock = AfterReal(animationLockDuration, [this] {
        if (_enemyEntity->HasReachedEnd) _enemyEntity->AnimPlayIdle();
    });
    AfterReal(strikeDelay, [this, strike = std::move(strike)] {
        if (_enemyEntity->CanAttack()) strike();
    });
}

bool EnemyAttackSystemBase::StrikeWall(Vector place, bool isInverted) {
    WallManager* wall = WallManager::Instance();
    if (!wall) return false;
    if (isInverted) wall->AddHealth(1);
    else wall->OnTakeDamage(CurrentDamage, place);
    return !isInverted;
}

void EnemyAttackSystemBase::ShootAtWall(EzPool* bulletPool, const SceneObject& spawnPoint,
                                        std::function<void()> onDamage) {
    EnemyBullet* bullet = bulletPool ? bulletPool->GetPoolObject<EnemyBullet>() : nullptr;
    if (!bullet) return;
    bullet->Object().SetWorldPosition(spawnPoint.WorldPosition());
    bullet->Object().SetActive(true);
    const Vector goal{WorldPosition().x, EnemyManager::Instance()->TargetPosition->WorldPosition().y, 0};
    bullet->Shoot(
        goal,
        {this, [this, onDamage = std::move(onDamage)](EnemyBullet& arrived) {
             if (StrikeWall(arrived.WorldPosition(), _enemyEntity->HasStatus(StatusEffects::Inverted)) && onDamage)
                 onDamage();
         }});
}
