#include "units/towers/Minefield.h"
#include "battle/GameManager.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "battle/board/GridManager.h"
#include "toolkit/EzPool.h"
#include "units/towers/Landmine.h"

void KeptMine::Describe(Description& mine) {
    mine.Fields<&KeptMine::place, &KeptMine::radius, &KeptMine::damage, &KeptMine::burnChance, &KeptMine::stunChance,
                &KeptMine::row, &KeptMine::column>();
}

void Minefield::Describe(Description& field) { field.Required<&Minefield::_minePool>(); }

void Minefield::Keep(RunRecord& run) {
    if (!run.IsBack())
        for (const Ref<Landmine>& mine : World::Current().Root().GetAllInChildren<Landmine>())
            if (!mine->IsSpent()) _mines.push_back(mine->Record());
    run.Fields<&Minefield::_mines>(*this);
    if (run.IsBack()) GameManager::OnShopShowEvent.Add<&Minefield::LayMines>(this);  // the board stands by then
    else _mines.clear();
}

void Minefield::LayMines() {
    for (const KeptMine& mine : std::exchange(_mines, {})) Lay(mine);
}

void Minefield::Lay(const KeptMine& kept) {
    const Cell* cell = GridManager::Instance()->At(kept.row, kept.column);
    auto* thrower = cell && cell->CellBlock ? cell->CellBlock->Get<UnitBase>() : nullptr;
    auto* mine = thrower ? thrower->Launch<Landmine>(*_minePool, kept.place, UnitBase::HitsTold::First)
                         : _minePool->GetPoolObject<Landmine>();
    if (!mine) return;
    if (!thrower) mine->Prepare(nullptr, kept.damage, kept.place);
    if (auto* tower = dynamic_cast<UnitEntityLandmine*>(thrower)) tower->Own(*mine);
    mine->Lie(kept);
}
