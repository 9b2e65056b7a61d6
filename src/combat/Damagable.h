#pragma once
#include "scene/SceneObject.h"

// The health that a template gives an enemy or a shield.
class Damagable : public Component {
public:
    static void Describe(Description& damagable);
    void SetHealth(float health) { Health = health; }

    float Health = 0;
};
