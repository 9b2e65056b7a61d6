/*
 * Attacks by throwing another enemy onto the road. Attack sets the next delay and winds up, Launch
 * then takes an enemy from the pool and begins its life, Fly carries it to its landing place, and
 * Land makes it a normal enemy. While it flies it can't be hurt or targeted, though it already
 * counts as alive.
 */
#include "combat/enemies/EnemyShootAttackSystem.h"
#include "battle/WaveManager.h"
#include "combat/HittableTarget.h"
#include "combat/Movable.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "toolkit/Signal.h"

void EnemyShootAttackSystem::Describe(Description& system) {
    EnemyAttackSystemBase::Describe(system);
    system.Fields<&EnemyShootAttackSystem::shootEntity, &EnemyShootAttackSystem::_shootForwardDistance,
                  &EnemyShootAttackSystem::_arcHeight, &EnemyShootAttackSystem::_flightDuration,
                  &EnemyShootAttackSystem::_inFlightScale, &EnemyShootAttackSystem::_scaleUpStartNormalized,
                  &EnemyShootAttackSystem::_attackAnimLockDuration, &EnemyShootAttackSystem::_backwardDistance,
                  &EnemyShootAttackSystem::_backwardDurationNormalized, &EnemyShootAttackSystem::_spawnPoint,
                  &EnemyShootAttackSystem::_spawnSignal, &EnemyShootAttackSystem::_freshThrows,
                  &EnemyShootAttackSystem::_tiring>();
}

void EnemyShootAttackSystem::Attack() {
    if (!MayStrike()) return;
    // With 3 fresh throws, a tiring of 1.5 and a delay of 2 seconds, the fifth throw is the second
    // tired one and is followed by 4.5 seconds.
    const int tiredThrows = std::max(0, ++_throwCount - _freshThrows);
    attackTimer.Start(AttackDelay * std::pow(_tiring, static_cast<float>(tiredThrows)));
    WindUp(0.8f, _attackAnimLockDuration, [this] { Launch(); });
}

void EnemyShootAttackSystem::Launch() {
    EnemyManager& enemies = *EnemyManager::Instance();
    EnemyEntity* launched =
        shootEntity ? enemies.TakeFromPool(*shootEntity->UniqueKey, _spawnPoint->WorldPosition()) : nullptr;
    if (!launched) return;
    // The line depends on the reach of the thrown enemy, not of the thrower.
    const float stopLine = enemies.TargetPosition->WorldPosition().y + launched->AttackSystem->AttackDistance;
    const Vector landing{_enemyEntity->WorldPosition().x, LandingHeight(stopLine), _enemyEntity->WorldPosition().z};
    launched->Initialize(landing.y, true);
    // Must follow Initialize, which was given the landing height; from there the enemy still has
    // to walk to its stop line.
    launched->targetPosition = stopLine;
    launched->SetExp(0);
    Fly(*launched, landing);
    Emit(_spawnSignal);

    enemies.RegisterEnemy(launched);
    if (WaveManager* waves = WaveManager::Instance()) waves->OnSpawnExtraEnemy();
}

// Never beyond its stop line.
float EnemyShootAttackSystem::LandingHeight(float stopLine) const {
    const float height = _spawnPoint->WorldPosition().y;
    // Thrown from 3 with a stop line at 1, a distance of 4 is cut to 2. From below the line it
    // lands at the height it started from.
    return height - std::min(_shootForwardDistance, std::max(0.0f, height - stopLine));
}

void EnemyShootAttackSystem::Fly(EnemyEntity& launched, Vector landing) {
    // Land must undo the pause, the invulnerability and the hiding, or the enemy could never be
    // targeted.
    launched.Movable->StopMoving();
    launched.SetKinematic(true);
    launched.IsHidden = true;
    launched.HittableTarget->SetPaused(true);
    launched.HittableTarget->IsInvulnurable = true;

    SceneObject& object = launched.Object();
    // Earlier tweens on the object would compete with the flight for its place and scale.
    Tweens::KillAll(object);
    const float growthStart = std::clamp(_scaleUpStartNormalized, 0.0f, 1.0f),
                size = std::clamp(_inFlightScale, 0.0f, 1.0f);
    const float growthDuration = _flightDuration * (1 - growthStart);
    // With a flight of 1 second and a start of 0.4, it waits 0.4 and grows for 0.6. Without time
    // to grow it keeps its scale, since it would otherwise stay small.
    if (size < 0.999f && growthDuration > 0) {
        object.scale = {size, size, 1};
        Tween::Scale(object, {1, 1, 1}, growthDuration).After(growthStart * _flightDuration).Along(InQuart);
    }

    const Vector start = object.WorldPosition(), visualPlace = launched.VisualHolder->position;
    // The object itself moves along the straight line while only its visuals rise, by the full arc
    // height at half way (4 * 0.5 * 0.5 = 1). The extra offset starts at its full size and is gone
    // once the swing's share has passed. Values are captured by copy because the tween outlives
    // this call.
    const auto move = [=, arc = _arcHeight, swing = _backwardDistance, swingShare = _backwardDurationNormalized,
                       flying = Ref(launched)](float progress) {
        const float share = std::clamp(progress, 0.0f, 1.0f);
        const float back = swing > 0 && swingShare > 0 ? swing * (1 - std::min(share / swingShare, 1.0f)) : 0;
        flying->Object().SetWorldPosition(Mixed(start, landing, share) + Vector{0, back, 0});
        flying->VisualHolder->position = visualPlace + Vector{0, 4 * share * (1 - share) * arc, 0};
    };
    Tween::Change(launched, _flightDuration, move).Along(OutQuad).Then(&launched, [flying = Ref(launched)] {
        Land(*flying);
    });
}

void EnemyShootAttackSystem::Land(EnemyEntity& launched) {
    // Towers may choose it from now on; walking is left to GoOn, which comes last, when the flags
    // are already back.
    launched.HittableTarget->SetPaused(false);
    launched.HittableTarget->IsInvulnurable = launched.IsHidden = false;
    launched.GoOn();
}
