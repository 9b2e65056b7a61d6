#pragma once
#include "core/Singletons.h"

// The skills of a run. There are none yet.
class SkillSystemManager : public Singleton<SkillSystemManager> {
public:
    void Init() {}
};
