#include "combat/enemies/GroundShaker.h"
#include "combat/enemies/EnemyEntity.h"
#include "toolkit/motion/CamShaker.h"

constexpr float BarFillSeconds = 0.5f;

void GroundShaker::OnWake() {
    auto& enemy = *Get<EnemyEntity>();
    enemy.OnInitializeEvent.Add<&GroundShaker::Enter>(this);
    enemy.OnDeathEvent.Add<&GroundShaker::Shake>(this);
}

void GroundShaker::Enter(EnemyEntity& enemy) {
    Shake();
    if (enemy.IsInGame()) enemy.FillHealthBar(BarFillSeconds);
}

void GroundShaker::Shake() { CamShaker::ShakeCameraMedium(); }
