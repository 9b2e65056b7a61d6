#pragma once
#include "core/Singletons.h"

// The player's own level. It is closed yet.
class PlayerLevelManager : public Singleton<PlayerLevelManager> {
public:
    void Init() {}
};
