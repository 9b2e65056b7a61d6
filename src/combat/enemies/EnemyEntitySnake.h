#pragma once
#include "scene/SceneObject.h"

// Lets its enemy slither down in curves, at a pace that nothing hurries or slows. Ice, glue and stars still hold it.
class EnemyEntitySnake : public Component {
public:
    static void Describe(Description& snake);

private:
    void OnWake() override;
    void OnEnable() override;
    void OnFrame() override;

    float _xMoveSpeed = 0.5f, _yMoveSpeed = 0.5f;  // units a second
    float xRange = 4.2f;                           // to both sides

    Ref<class EnemyEntity> _enemy;
    float _phase = 0;  // seconds; so that they don't sway in step
};
