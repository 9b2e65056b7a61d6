#pragma once
#include "scene/SceneObject.h"

class UniqueKey;

// Leads to another of the game's scenes.
class SceneDoor : public Component {
public:
    static void Describe(Description& door);
    void Enter();

    Ref<UniqueKey> scene;
};
