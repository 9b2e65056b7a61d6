#pragma once
#include "core/Singletons.h"

// Daily and weekly tasks. There are none yet.
class TaskManager : public Singleton<TaskManager> {
public:
    void Init() {}
    void UpdateData([[maybe_unused]] bool newDay) {}
};
