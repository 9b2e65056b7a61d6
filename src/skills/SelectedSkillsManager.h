#pragma once
#include "scene/SceneObject.h"

// Keeps the chosen skills of an unfinished run. There are none yet.
class SelectedSkillsManager : public Component {
public:
    void InIt() {}
};
