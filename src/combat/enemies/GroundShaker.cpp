#include "combat/enemies/GroundShaker.h"
#include "combat/enemies/EnemyEntity.h"
#include "render/Camera.h"

void GroundShaker::OnWake() {
    auto& enemy = *Get<EnemyEntity>();
    enemy.OnInitializeEvent.Add<&GroundShaker::Shake>(this);
    enemy.OnDeathEvent.Add<&GroundShaker::Shake>(this);
}

void GroundShaker::Shake() { CameraShake::Push({0, 0.12f}); }
