#pragma once
#include "scene/SceneObject.h"

// Fills with the experience of killed enemies until the next skills are offered. None are yet.
class SkillTimerManager : public Component {
public:
    void Initialize() {}
};
