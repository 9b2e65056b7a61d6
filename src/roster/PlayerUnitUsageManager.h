#pragma once
#include "toolkit/Singletons.h"

// Units that the enemies of a chapter resist, and those they are weak against, by configuration id.
struct ChapterUnitMatchUpInfo {
    int chapterNo = 0;
    std::vector<int> resistanceUnitInfos, weaknessUnitInfos;
};

// Remembers which units the player uses, so that repeated chapters resist them. It doesn't yet.
class PlayerUnitUsageManager : public SingletonNonpersistent<PlayerUnitUsageManager> {
public:
    void OnWaveStart() {}
    void OnWaveEnd() {}
    void OnPlaceUnit(const class PlacableItem&) {}
    ChapterUnitMatchUpInfo GetChapterUnitMatchUpInfo(int chapterIndex, [[maybe_unused]] int resistanceCount,
                                                     [[maybe_unused]] int weaknessCount) const {
        return {chapterIndex, {}, {}};
    }
};
