#pragma once
#include "rewards/RewardDicts.h"

// All that came of taking the player levels that were waiting.
struct LevelRise {
    static LevelRise Take();  // raises them, and grants their boxes
    // What reaching a level opens.
    static std::vector<int> FeaturesOf(int level);    // rows of FunctionUnlockConfig
    static std::vector<int> CommandersOf(int level);  // configuration ids

    int from = 1, to = 1;
    std::vector<int> features;
    std::vector<int> commanders;  // that are due and still locked, by rising id
    RewardDicts rewards;
};
