#include "battle/board/BoardSaver.h"
#include "battle/board/BreakableBlock.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "store/SaveStore.h"
#include "toolkit/UniqueKey.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitDPS.h"
#include "units/data/PlacableDataContainer.h"

void BlockDataContainer::Describe(Description& container) { container.Fields<&BlockDataContainer::blocks>(); }

void BoardSaver::Describe(Description& saver) {
    saver.Required<&BoardSaver::unitDataContainer, &BoardSaver::bouncerDataContainer,
                   &BoardSaver::specialUnitDataContainer, &BoardSaver::otherBlockDataContainer>();
}

bool BoardSaver::LoadBoard(std::string_view key) {
    _playerGridArrangementDatas = SaveStore::Load<std::vector<PlayerGridArrangementData>>(key);
    return SaveStore::Exists(key);  // what can't be read has been set aside
}

void BoardSaver::SavePlayerGridArrangement(std::string_view key) {
    _playerGridArrangementDatas = PlayerGridArrangementData::Of(*GridManager::Instance());
    SaveStore::Save(key, _playerGridArrangementDatas);
}

template <class Piece>
static Template<CellBlock> FindKind(const std::vector<Template<Piece>>& kinds, int id) {
    for (const Template<Piece>& kind : kinds)
        if (kind && kind->UniqueKey() && kind->UniqueKey()->UniqueId() == id) return kind.template As<CellBlock>();
    return {};
}

Template<CellBlock> BoardSaver::GetCellBlock(BlockType blockType, int id) const {
    if (blockType == BlockType::Bouncer) return FindKind(bouncerDataContainer->PlacableItemList, id);
    if (blockType == BlockType::Other) return FindKind(otherBlockDataContainer->blocks, id);
    if (blockType != BlockType::Unit) return {};
    const Template<CellBlock> unit = FindKind(unitDataContainer->PlacableItemList, id);
    return unit ? unit : FindKind(specialUnitDataContainer->PlacableItemList, id);
}

CellBlock* BoardSaver::InstantiateCellBlock(const SavedPiece& record, SceneObject& parent) const {
    const Template<CellBlock> kind = GetCellBlock(record.blockType, record.uniqueId);
    if (!kind) {
        Log::Error("block not spawed: ", Object().name);
        return nullptr;
    }
    CellBlock& piece = kind.Make(parent);
    if (auto* item = piece.Get<PlacableItem>())
        item->Equip(record.tailDirections, record.mergeLevelNo,
                    GridManager::Instance()->CurrentGameType() == GameType::Offline);
    RunRecord parts = record.parts;
    KeptInRun::KeepAll(piece.Object(), parts);
    return &piece;
}

void BoardSaver::SpawnBlock(const PlayerGridArrangementData& record, Cell& cell) {
    CellBlock* piece = InstantiateCellBlock(record, cell.Object());
    if (!piece) return;
    auto* item = piece->Get<PlacableItem>();
    piece->IsPurchased = true;
    piece->OnPlaceOnCell(cell);
    cell.IsPlacable = item != nullptr;
    GridManager::Instance()->HoldSoon(*piece);

    if (auto* rock = piece->Get<BreakableBlock>(); rock && record.insideBlock)
        if (CellBlock* inside = InstantiateCellBlock(*record.insideBlock, rock->Object())) rock->Enclose(*inside);
    if (!item) return;
    item->CanBeDragged = item->CanBePlaced = true;
    if (auto* readout = item->Get<UnitDPS>()) readout->ShowDps();
}
