#pragma once
#include "scene/SceneObject.h"

// Makes a show of a boss: the screen shakes when he comes and when he falls, and his bar runs full as he enters.
class GroundShaker : public Component {
private:
    void OnWake() override;
    void Enter(class EnemyEntity& enemy);
    void Shake();
};
