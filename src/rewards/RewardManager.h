#pragma once
#include "toolkit/Singletons.h"

// Grants whatever a player earns. It has nothing to give yet.
class RewardManager : public SingletonNonpersistent<RewardManager> {
public:
    void Init() {}
};
