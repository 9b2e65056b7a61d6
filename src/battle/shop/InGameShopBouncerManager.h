#pragma once
#include "config/level/Direction.h"
#include <vector>

// Draws bouncers by their open side. Those that the player places come more often, for a while.
class InGameShopBouncerManager {
public:
    void OnPlaceItem(Direction openSide) { _weightedBouncePool.push_back(openSide); }
    Direction GetBounceForSpawning();

private:
    static inline const std::vector<Direction> _allBouncers{Direction::RightUp, Direction::RightDown, Direction::LeftUp,
                                                            Direction::LeftDown};
    std::vector<Direction> _weightedBouncePool = _allBouncers;
};
