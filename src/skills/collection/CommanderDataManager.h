#pragma once
#include "toolkit/Singletons.h"

// The commanders that the player owns. There are none yet.
class CommanderDataManager : public SingletonNonpersistent<CommanderDataManager> {
public:
    void UpdateStats() {}
};
