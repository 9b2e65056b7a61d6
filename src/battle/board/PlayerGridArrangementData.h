#pragma once
#include "battle/run/KeptInRun.h"
#include "config/level/PredefinedCellblockInfo.h"

// A piece of the board as it is kept.
struct SavedPiece {
    static void Describe(Description& piece);

    BlockType blockType = BlockType::Other;
    int uniqueId = 0;  // of its kind
    int mergeLevelNo = 1;
    std::vector<Direction> tailDirections;
    bool isMoveable = false;
    int row = 0, col = 0;
    RunRecord parts;  // what else it remembers
};

// What stands on one cell of a board that is kept.
struct PlayerGridArrangementData : SavedPiece {
    static void Describe(Description& record);
    // All but the pipes, row by row. A piece that hangs on the finger counts where it came from.
    static std::vector<PlayerGridArrangementData> Of(const class GridManager& board);

    std::optional<SavedPiece> insideBlock;  // of a rock
};
