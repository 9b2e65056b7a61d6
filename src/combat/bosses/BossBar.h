#pragma once
#include "scene/SceneObject.h"

// A boss's health bar runs full as he enters, and waits for him below the bar at the top of the screen.
class BossBar : public Component {
public:
    static void Describe(Description& bossBar);

private:
    void OnWake() override;
    void OnLateFrame() override;
    void OnEnter(class EnemyEntity& boss);

    Ref<class ProgressionBar2D> _bar;
    float _fillSeconds = 0.5f;
    float _topMargin = 190;  // pixels of the screen that it keeps clear of
    float _height = 0;       // units above him, where there is room
};
