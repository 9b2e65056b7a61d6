#pragma once
#include "core/Singletons.h"
#include <vector>

class SceneObject;

// One of the day's boxes that experience orbs fill.
struct ExpOrbBoxData {
    bool GetReward = false;  // it has been opened
};
struct ExpOrbData {
    std::vector<ExpOrbBoxData> ExpOrbBoxDataList;
};

// Experience orbs and the daily boxes that they fill. They are still closed.
class ExperienceOrbManager : public Singleton<ExperienceOrbManager> {
public:
    void Init() {}
    bool CheckExperienceOrbOpen() const { return false; }
    void InitGameData() {}                           // a run begins
    void SpawnExperienceOrb(const SceneObject&) {}   // where an enemy died
    int GetExperienceOrbCount() const { return 0; }  // of this run
    const ExpOrbData& GetExpOrbData() const { return _data; }

private:
    ExpOrbData _data;
};
