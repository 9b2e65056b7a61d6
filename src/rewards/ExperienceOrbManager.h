#pragma once
#include "core/Singletons.h"

class SceneObject;

// Experience orbs and the daily boxes that they fill. They are closed yet.
class ExperienceOrbManager : public Singleton<ExperienceOrbManager> {
public:
    void Init() {}
    bool CheckExperienceOrbOpen() const { return false; }
    void InitGameData() {}                             // a run begins
    void SpawnExperienceOrb(const SceneObject&) {}     // where an enemy died
};
