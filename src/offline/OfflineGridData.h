#pragma once
#include "assets/Content.h"

// The idle board of one day of the week.
struct OfflineGridInfo {
    static void Describe(Description& board);

    int GridIndex = 0;                  // only for readers; its place in the list counts
    std::string GridName;               // the path of its design
    std::vector<std::string> UnitList;  // its offers: "kind:directions:template:ad:level"
};

// The week's boards, Sunday first.
struct OfflineGridData {
    static void Describe(Description& week);
    static constexpr size_t Days = 7;

    std::vector<OfflineGridInfo> GridList;
};

// The week that comes with the game, and how the cards that a board earns are shared among rarities.
class OfflineContent : public Asset {
public:
    static void Describe(Description& content);
    static const OfflineContent& Instance();

    std::vector<OfflineGridInfo> GridList;
    std::string CardChances;  // "0:50|1:30|2:20"
};
