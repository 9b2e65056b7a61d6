#pragma once
#include "scene/SceneObject.h"

// Brings the object into being that carries what all scenes share. It is made once, before anything else is loaded.
struct GlobalLoader {
    static void LoadGlobalPrefab();
    static inline Ref<SceneObject> globalPrefabInstance;
};
