#pragma once
#include "core/Singletons.h"
#include "roster/UnitRewardData.h"
#include <vector>

// Unit cards that a run's end gives. There are none yet.
class GameUnitRewadManager : public Singleton<GameUnitRewadManager> {
public:
    void Init() {}
    std::vector<UnitRewardData> GetRewardData([[maybe_unused]] int count, [[maybe_unused]] int typeCount) { return {}; }
};
