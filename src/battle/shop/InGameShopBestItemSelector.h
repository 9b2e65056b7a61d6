#pragma once
#include "base/Ref.h"
#include "config/level/Direction.h"

struct UnitWithTailDirection {
    Ref<class UnitData> Unit;
    Direction TailDirection = Direction::None;
};

// Finds a unit that the player can use at once: one to merge with, or one for a free cell beside the road.
struct InGameShopBestItemSelector {
    // Empty without a deck.
    static UnitWithTailDirection GetBestUnit(const class InGameShopLogic& shop, int mergeLevel);
};
