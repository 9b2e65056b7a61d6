#pragma once
#include "battle/run/KeptInRun.h"
#include "config/level/Direction.h"

// Draws bouncers by their open side. Those that the player places come more often, for a while.
class InGameShopBouncerManager {
public:
    void OnPlaceItem(Direction openSide) { _weightedBouncePool.push_back(openSide); }
    Direction GetBounceForSpawning();
    void Keep(RunRecord& run) { run.Fields<&InGameShopBouncerManager::_weightedBouncePool>(*this); }

private:
    static inline const std::vector<Direction> _allBouncers{Direction::RightUp, Direction::RightDown, Direction::LeftUp,
                                                            Direction::LeftDown};
    std::vector<Direction> _weightedBouncePool = _allBouncers;
};
