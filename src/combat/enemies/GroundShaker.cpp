/*
 * Hooks one handler to both its enemy's initialize and death events, so either sets off the same
 * medium camera shake.
 */
#include "combat/enemies/GroundShaker.h"
#include "combat/enemies/EnemyEntity.h"
#include "toolkit/motion/CamShaker.h"

void GroundShaker::OnWake() {
    auto& enemy = *Get<EnemyEntity>();
    enemy.OnInitializeEvent.Add<&GroundShaker::Shake>(this);
    enemy.OnDeathEvent.Add<&GroundShaker::Shake>(this);
}

void GroundShaker::Shake() { CamShaker::ShakeCameraMedium(); }
