#include "combat/bosses/BossBar.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/feedback/ProgressionBar2D.h"
#include "render/Camera.h"

void BossBar::Describe(Description& bossBar) {
    bossBar.Required<&BossBar::_bar>();
    bossBar.Fields<&BossBar::_topMargin>();
}

void BossBar::OnWake() {
    _height = _bar->Object().position.y;
    Get<EnemyEntity>()->OnInitializeEvent.Add<&BossBar::OnEnter>(this);
}

void BossBar::OnEnter(EnemyEntity& boss) { SetEnabled(boss.IsInGame()); }

void BossBar::OnLateFrame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const float room = camera->ToWorld({0, ScreenSize.y - _topMargin}).y - WorldPosition().y;
    _bar->Object().position.y = std::min(_height, room);
    if (room >= _height) SetEnabled(false);  // he has come: from here on it is his to move
}
