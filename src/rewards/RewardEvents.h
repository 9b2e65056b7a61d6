#pragma once
#include "base/Ref.h"

class SceneObject;

// What the orbs and the chests tell through the EventDispatcher.

struct ChestPityOpenEvent {};  // one draw or several
struct ExpOrbSpawnEvent {
    int SpawnCount;
    Ref<SceneObject> EnemyEntityTransfrom;  // of the enemy that drops them
};
struct ExpOrbExpAddEvent {};
struct ExpOrbBoxOpenEvent {};
struct ExpOrbDailyRefreshEvent {};
