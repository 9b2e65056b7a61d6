#pragma once
#include "toolkit/Singletons.h"

// Guides a new player through the first stage. It doesn't yet: that stage is like any other.
class GameplayTutorialManager : public SingletonNonpersistent<GameplayTutorialManager> {
public:
    static bool IsTutorialLevel() { return false; }
    static bool IsAllTutorialComplete() { return true; }
};
