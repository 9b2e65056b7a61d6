#include "battle/board/PlayerGridArrangementData.h"
#include "battle/PlacementSystem.h"
#include "battle/board/BreakableBlock.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "toolkit/UniqueKey.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"

void SavedPiece::Describe(Description& piece) {
    piece.Fields<&SavedPiece::blockType, &SavedPiece::uniqueId, &SavedPiece::mergeLevelNo, &SavedPiece::tailDirections,
                 &SavedPiece::isMoveable, &SavedPiece::row, &SavedPiece::col, &SavedPiece::parts>();
}

void PlayerGridArrangementData::Describe(Description& record) {
    SavedPiece::Describe(record);
    record.Fields<&PlayerGridArrangementData::insideBlock>();
}

static SavedPiece RecordOf(const CellBlock& piece, const Cell& cell, bool isMoveable) {
    const auto* unit = piece.Get<UnitCommon>();
    RunRecord parts;
    KeptInRun::KeepAll(piece.Object(), parts);
    return {.blockType = piece.blockType,
            .uniqueId = piece.UniqueKey() ? piece.UniqueKey()->UniqueId() : 0,
            .mergeLevelNo = piece.MergableItem ? piece.MergableItem->Level() : 1,
            .tailDirections = unit ? unit->GetTailDirections() : std::vector<Direction>{},
            .isMoveable = isMoveable,
            .row = cell.Row,
            .col = cell.Column,
            .parts = std::move(parts)};
}

std::vector<PlayerGridArrangementData> PlayerGridArrangementData::Of(const GridManager& board) {
    const auto* placement = PlacementSystem::Instance();
    const CellBlock* lifted = placement ? placement->DraggedItem() : nullptr;
    std::vector<PlayerGridArrangementData> records;
    for (const Cell& cell : Living(board.AllCells)) {
        const CellBlock* piece = lifted && lifted->MyCell == &cell ? lifted : cell.CellBlock.Get();
        if (!piece || piece->IsPipe()) continue;
        PlayerGridArrangementData record{RecordOf(*piece, cell, piece->blockType != BlockType::Other), {}};
        if (const auto* rock = dynamic_cast<const BreakableBlock*>(piece); rock && rock->InsideCellBlock)
            record.insideBlock = RecordOf(*rock->InsideCellBlock, cell, false);
        records.push_back(std::move(record));
    }
    return records;
}
