#include "battle/board/BoardFloor.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"

void BoardFloor::Describe(Description& floor) {
    Renderer::Describe(floor);
    floor.Fields<&BoardFloor::_top, &BoardFloor::_bottom>();
}

void BoardFloor::Draw(Painter& painter) const {
    const auto* board = GridManager::Instance();
    if (!board || board->AllCells.empty()) return;
    const Vector first = board->AllCells.front()->WorldPosition(), last = board->AllCells.back()->WorldPosition();
    painter.Fill({first.x, last.y, last.x, first.y}, _top, _bottom);
}
