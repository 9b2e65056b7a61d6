#pragma once
#include "toolkit/Singletons.h"

// The units that the player owns. They are those of a new player yet.
class UnitDataManager : public SingletonNonpersistent<UnitDataManager> {
public:
    void Init() {}
};
