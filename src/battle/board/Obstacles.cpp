#include "battle/board/Obstacles.h"
#include "battle/board/Cell.h"

void UnplacableBlock::OnPlaceOnCell(Cell& cell) {
    CellBlock::OnPlaceOnCell(cell);
    cell.IsPlacable = false;
    SetColliderState(false);
}

void SandyBlock::Describe(Description& sand) { sand.Fields<&SandyBlock::_sandSpeed>(); }

void SandyBlock::OnStart() {
    AfterReal(1, [this] {
        const auto* piece = Get<CellBlock>();
        if (piece && piece->MyCell) piece->MyCell->Speed = _sandSpeed;
        else Log::Warning("Sand Cell not found");
    });
}
