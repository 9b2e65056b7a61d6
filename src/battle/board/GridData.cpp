#include "battle/board/GridData.h"
#include "battle/board/BreakableBlock.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"

void CellDesignData::Describe(Description& design) {
    design.Fields<&CellDesignData::ItemInfo, &CellDesignData::IsMovable, &CellDesignData::IsEntryPipe>();
}

CellBlock* CellDesignData::SpawnBlock(Cell& myCell, SceneObject& holder) const {
    CellBlock* block = ItemInfo.CellBlock ? ItemInfo.CellBlock->Make(holder).Get<CellBlock>() : nullptr;
    if (!block) {
        Log::Error("block not spawed: ", path);
        return nullptr;
    }
    myCell.AddPlacalbeItem(*block);
    myCell.IsPlacable = IsMovable;
    if (IsEntryPipe) myCell.SetVisualState(false);
    block->MyCell = myCell;
    block->IsPurchased = true;

    if (auto* unit = block->Get<UnitBase>()) unit->InitializePriceAndDamage(false);
    if (const auto* board = GridManager::Instance()) board->HoldSoon(*block);
    return block;
}

void IceBlockCellDesignData::Describe(Description& design) {
    CellDesignData::Describe(design);
    design.Fields<&IceBlockCellDesignData::FrozenItemInfo>();
}

CellBlock* IceBlockCellDesignData::SpawnBlock(Cell& myCell, SceneObject& holder) const {
    CellBlock* ice = CellDesignData::SpawnBlock(myCell, holder);
    auto* rock = dynamic_cast<BreakableBlock*>(ice);
    CellBlock* frozen =
        rock && FrozenItemInfo.CellBlock ? FrozenItemInfo.CellBlock->Make(rock->Object()).Get<CellBlock>() : nullptr;
    if (!frozen) return ice;
    if (auto* unit = frozen->Get<UnitBase>()) {
        unit->InitializePriceAndDamage(false);
        for (const Direction direction : FrozenItemInfo.TailDirectionList) unit->AddTailInDirection(direction);
    }
    rock->Enclose(*frozen);
    return ice;
}

void GridData::Describe(Description& design) {
    design.FieldNamed<&GridData::_picture>("Picture");
    design.FieldNamed<&GridData::_pieces>("Pieces");
}

void GridData::OnLoad() {
    RowCount = static_cast<int>(_picture.size());
    ColumnCount = _picture.empty() ? 0 : static_cast<int>(_picture[0].size());
    GridDesignLayout.clear();
    for (const std::string& row : _picture) {
        std::vector<Ref<CellDesignData>>& designs = GridDesignLayout.emplace_back(static_cast<size_t>(ColumnCount));
        for (size_t column = 0; column < std::min(row.size(), designs.size()); ++column) {
            const auto piece = _pieces.find(row.substr(column, 1));
            if (piece != _pieces.end()) designs[column] = piece->second;
            else if (row[column] != '.') Log::Error(path, ": no piece is called '", row[column], "'");
        }
    }
}
