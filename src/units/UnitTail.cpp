#include "units/UnitTail.h"
#include "battle/board/Ball.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "render/Sprite.h"
#include "units/PlacableItem.h"

void UnitTail::Describe(Description& tail) {
    tail.Fields<&UnitTail::PlacableItem, &UnitTail::TailDirection, &UnitTail::_tailPivot, &UnitTail::_center,
                &UnitTail::_tailSprite, &UnitTail::_audioTrigger, &UnitTail::_triggerVfx>();
    tail.Operations<&UnitTail::OnPlaceOnCell>();
}

void UnitTail::OnWake() { SetExtendedState(false); }

void UnitTail::SetTailSprite(Sprite* sprite) { _tailSprite->sprite = sprite; }

void UnitTail::SetDirection(Direction direction) {
    TailDirection = direction;
    if (!IsSide(direction)) return;
    constexpr float reach = 0.45f;  // from the unit's middle
    constexpr struct {
        Vector place;
        float turn;
    } pivots[] = {{{0, reach}, 180}, {{reach, 0}, 90}, {{0, -reach}, 0}, {{-reach, 0}, -90}};
    _tailPivot->position = pivots[SideIndex(direction)].place;
    _tailPivot->rotation = Rotation::AboutZ(pivots[SideIndex(direction)].turn);
}

void UnitTail::OnPlaceOnCell(Cell& cell) {
    MyCell = cell;
    if (TailCell) TailCell->OnPassthroughEvent.Remove<&UnitTail::OnPassthrough>(this);
    TailCell = cell.GetCellInDirection(TailDirection);
    if (TailCell) TailCell->OnPassthroughEvent.Add<&UnitTail::OnPassthrough>(this);
}

void UnitTail::UpdateTailExtendState() {
    _canTriggerWithBall = PlacableItem->IsPurchased && TailCell && CanTriggerWithCell(*TailCell);
    SetExtendedState(_canTriggerWithBall);
}

// A bouncer passes balls on to a unit only with its open side turned to it: then it looks to a ball as if the unit had
// thrown it.
bool UnitTail::CanTriggerWithCell(const Cell& cell) const {
    const CellBlock* block = cell.CellBlock;
    if (!block || cell.isBoundingCell || block->IsPipe()) return true;
    if (block->blockType == BlockType::Unit) return false;
    return block->IsBouncer() ? block->FacesBall(TailDirection) : block->CanBallEnter(TailDirection);
}

void UnitTail::SetExtendedState(bool state) {
    IsExtended = state;
    Tweens::CompleteAll(*_center);
    if (state || IsSide(TailDirection))
        Tween::MoveLocal(*_center, {_center->position.x, state ? 0 : 0.5f}, 0.3f).Along(OutBack.By(2));
}

bool UnitTail::DoesCount(const Ball& ball) const {
    const CellBlock* block = TailCell->CellBlock;
    if (ball.MyDirection == TailDirection) return false;
    if (!block) return true;
    if (GridManager::IsOppositeBounce(ball.MyDirection, TailDirection))
        return !block->IsBouncer() || block->CanBallEnter(ball.MyDirection);
    return block->CanBallEnter(ball.MyDirection) && (!block->IsBouncer() || block->FacesBall(TailDirection));
}

void UnitTail::OnPassthrough(Ball& ball) {
    if (_canTriggerWithBall && !_isFrozen && DoesCount(ball)) TriggerTail(ball);
}

void UnitTail::TriggerTail(Ball& ball) {
    Tweens::CompleteAll(*_tailPivot);
    Tween::PunchRotation(*_tailPivot, -25, 1, 7);
    OnPassthroughEvent.Raise(ball);
    Emit(_audioTrigger);
    if (_triggerVfx) _triggerVfx->Play();
}

void UnitTail::Freeze() {
    _isFrozen = true;
    SetExtendedState(false);
}
void UnitTail::Unfreeze() {
    _isFrozen = false;
    SetExtendedState(true);
}
