#pragma once
#include "toolkit/Singletons.h"

// The player's place in the campaign: that of the current battle, or of the next one. It is still that of a new player.
class LevelProgressManager : public SingletonNonpersistent<LevelProgressManager> {
public:
    int CurrentChapterIndex = 0, CurrentStageIndex = 0;
    int IncrementalStageIndex = 0;    // running number of the stage over the whole campaign
    int LoopCount = 0;                // how often the campaign was finished
    void Init() {}
};
