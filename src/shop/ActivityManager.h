#pragma once
#include "core/Singletons.h"

// The times of seasonal activities. It has none yet.
class ActivityManager : public Singleton<ActivityManager> {
public:
    void Init() {}
};
