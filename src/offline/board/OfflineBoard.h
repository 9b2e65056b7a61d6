#pragma once
#include "config/level/Direction.h"

class GridData;
class PlacableItem;

// One piece that an idle board offers.
struct OfflineOffer {
    // "1:0_1:units/Turret:0:2" is a unit with two tails, for no ad, at level 2. None for what is malformed, or names no
    // piece that the saver could make again.
    static std::optional<OfflineOffer> Parse(std::string_view entry, const class BoardSaver& saver);
    PlacableItem& Make(SceneObject& parent) const;

    Template<PlacableItem> piece;
    std::vector<Direction> directions;  // a unit's tails, or a bouncer's table
    bool isForAd = false;
    int mergeLevel = 1;
};

// The design and the offers of one day.
struct OfflineBoard {
    static OfflineBoard OfDay(int weekDay);  // the game's own where the remote list names no design

    Ref<GridData> design;
    std::vector<std::string> offers;
};
