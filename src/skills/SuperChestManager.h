#pragma once
#include "core/Singletons.h"

// The great chest that some enemies leave behind. None do yet.
class SuperChestManager : public Singleton<SuperChestManager> {
public:
    void Reset() {}
    void CheckSpawnSuperChest([[maybe_unused]] int enemyConfigId) {}
};
