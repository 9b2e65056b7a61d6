#pragma once
#include "scene/SceneObject.h"

// Keeps a boss's health bar below the bar at the top of the screen as he enters.
class BossBar : public Component {
public:
    static void Describe(Description& bossBar);

private:
    void OnWake() override;
    void OnLateFrame() override;
    void OnEnter(class EnemyEntity& boss);

    Ref<class ProgressionBar2D> _bar;
    float _topMargin = 190;  // pixels of the screen that it keeps clear of
    float _height = 0;       // units above him, where there is room
};
