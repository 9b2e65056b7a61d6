#pragma once
#include "core/Singletons.h"

// What the idle board earns while nobody plays. It earns nothing yet.
class OfflineSystemManager : public Singleton<OfflineSystemManager> {
public:
    void Init() {}
    bool Unlock() const { return true; }
};
