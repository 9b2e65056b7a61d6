#pragma once
#include "scene/SceneObject.h"

// Keeps its enemy where players see it, however the others push: on the road, and never beyond its stop line. Once it
// has arrived it gives way to those that still come, so that all get to strike.
class CrowdMember : public Component {
public:
    static void Describe(Description& member);

private:
    void OnWake() override;
    void OnLateFrame() override;

    float _arrivedWeight = 0.05f;
    float _walkingWeight = 1;         // that of its mover's template
    float _roadHalfWidth = INFINITY;  // a portrait in the lobby has no road
    Ref<class EnemyEntity> _enemy;
};
