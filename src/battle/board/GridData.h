#pragma once
#include "config/level/PredefinedCellblockInfo.h"

// What stands on one cell when a level begins.
class CellDesignData : public Asset {
public:
    static void Describe(Description& design);
    // Empty, and logged, without a template.
    virtual class CellBlock* SpawnBlock(class Cell& myCell, SceneObject& holder) const;

    PredefinedCellblockInfo ItemInfo;
    bool IsMovable = false;  // its cell stays free for the player
    bool IsEntryPipe = false;
};

// A block of ice with a unit in it.
class IceBlockCellDesignData : public CellDesignData {
public:
    static void Describe(Description& design);
    class CellBlock* SpawnBlock(class Cell& myCell, SceneObject& holder) const override;

    PredefinedCellblockInfo FrozenItemInfo;
};

// The design of a board, drawn as it looks: "Picture": ["..E..", "..#.."] with "Pieces": {"E": ..., "#": ...}.
class GridData : public Asset {
public:
    static void Describe(Description& design);

    int RowCount = 3, ColumnCount = 3;
    std::vector<std::vector<Ref<CellDesignData>>> GridDesignLayout;  // rows of columns; empty where nothing stands

private:
    void OnLoad() override;

    std::vector<std::string> _picture;
    std::map<std::string, Ref<CellDesignData>> _pieces;
};
