#pragma once
#include "roster/UnitRewardData.h"

// The unit cards of a run's end come out of a stock that is filled a chest at a time, so that the player works through
// a chest's worth of them over several runs.
struct GameUnitRewadManager {
    using Cards = std::vector<UnitRewardData>;
    struct Pick {
        Cards picked;  // some may be of 0 cards
        Cards remainder;
    };

    // Takes them out of the stock. Granted in the same frame, they reach the disk together with it.
    static Cards GetRewardData(int count, int typeCount);
    static Cards CheckFill(int count);  // the stock, with one more chest in it when it is short
    static Pick PickCards(const Cards& source, int typeCount, int totalCount);  // as evenly as the stock allows
    static int GetAllCount(const Cards& cards);
    static Cards MergeLists(const Cards& first, const Cards& second);  // one entry for each unit
};
