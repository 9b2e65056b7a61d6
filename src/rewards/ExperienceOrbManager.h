#pragma once
#include "core/Singletons.h"

// Experience orbs and the daily boxes that they fill. They are closed yet.
class ExperienceOrbManager : public Singleton<ExperienceOrbManager> {
public:
    void Init() {}
};
