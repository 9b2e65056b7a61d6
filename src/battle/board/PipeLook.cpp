#include "battle/board/PipeLook.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "render/Renderer.h"
#include "render/Sprite.h"

void PipeLook::Describe(Description& look) {
    look.Fields<&PipeLook::_picture, &PipeLook::_byQuarterTurn, &PipeLook::_collar>();
}

void PipeLook::OnStart() {
    const auto quarter = static_cast<size_t>(std::lround(Object().WorldRotation().AngleZ() / 90) + 4) % 4;
    _picture->sprite = _byQuarterTurn[quarter];
    _picture->Object().SetWorldRotation({});
    const auto* pipe = Get<CellBlock>();
    if (_collar && pipe->MyCell) _collar->SetActive((pipe->MyCell->Row + pipe->MyCell->Column) % 3 == 0);
}
