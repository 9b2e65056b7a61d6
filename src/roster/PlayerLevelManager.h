#pragma once
#include "core/Singletons.h"

// The player's own level. It is still closed.
class PlayerLevelManager : public Singleton<PlayerLevelManager> {
public:
    void Init() {}
};
