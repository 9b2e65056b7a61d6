#pragma once
#include "battle/board/PlayerGridArrangementData.h"

class Cell;
class CellBlock;
class PlacableDataContainer;
class PlacableItem;

// All kinds of obstacle.
class BlockDataContainer : public Asset {
public:
    static void Describe(Description& container);
    std::vector<Template<CellBlock>> blocks;
};

// Keeps the pieces of a board, and makes them again when the board is built. A battle has one, and so has the board
// that earns while the player is away.
class BoardSaver : public Component {
public:
    static void Describe(Description& saver);

    virtual bool IsPreviousSavedGameAvailable() const = 0;  // the board is built from the records, not from its design
    const std::vector<PlayerGridArrangementData>& GetPlayerGridArrangementDatas() const {
        return _playerGridArrangementDatas;
    }
    Template<CellBlock> GetCellBlock(BlockType blockType, int id) const;   // empty for a kind that nobody knows
    void SpawnBlock(const PlayerGridArrangementData& record, Cell& cell);  // such a kind is logged and left out

protected:
    bool LoadBoard(std::string_view key);  // false when there is none that can be read
    void SavePlayerGridArrangement(std::string_view key);

    std::vector<PlayerGridArrangementData> _playerGridArrangementDatas;

private:
    CellBlock* InstantiateCellBlock(const SavedPiece& record, SceneObject& parent) const;

    Ref<PlacableDataContainer> unitDataContainer, bouncerDataContainer, specialUnitDataContainer;
    Ref<BlockDataContainer> otherBlockDataContainer;
};
