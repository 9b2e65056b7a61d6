#include "battle/board/CellBlock.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "physics/Collider.h"
#include "render/Renderer.h"
#include "toolkit/Signal.h"
#include "toolkit/UniqueKey.h"
#include "units/MergableItem.h"

void CellBlock::Describe(Description& block) {
    block.FieldNamed<&CellBlock::_uniqueKey>("UniqueKey");
    block
        .Fields<&CellBlock::blockType, &CellBlock::MergableItem, &CellBlock::BounceDirection,
                &CellBlock::ReferenceDirection, &CellBlock::FlowDirection, &CellBlock::_bend, &CellBlock::_visualHolder,
                &CellBlock::_hitFlash, &CellBlock::_hitVFX, &CellBlock::_hitSfx, &CellBlock::Hint>();
}

void CellBlock::SetSortingOrder(int order) const {
    if (auto* group = Get<SortingGroup>()) group->order = order;
}

void CellBlock::OnSelect() {
    if (MyCell) MyCell->RemovePlacalbeItem();
    OnSelectEvent.Raise();
    SetSortingOrder(999);  // above everything on the board
}

void CellBlock::OnUnselect() {
    if (MyCell) {
        Tween::Move(Object(), MyCell->WorldPosition(), 0.1f);
        MyCell->AddPlacalbeItem(*this);
    }
    SetSortingOrder(blockType == BlockType::Unit ? 0 : 1);
    OnUnSelectEvent.Raise();
}

void CellBlock::OnPlaceOnCell(Cell& cell) {
    MyCell = cell;
    OnPrePlaceEvent.Raise(cell);
    OnPlaceEvent.Raise(cell);
    if (auto* board = GridManager::Instance()) board->OnGridUpdate();
    OnUnselect();
    SetColliderState(true);
}

void CellBlock::OnGetMerged() {
    OnMergeEvent.Raise();
    if (auto* board = GridManager::Instance()) board->OnGridUpdate();
}

void CellBlock::OnBounceBall(Ball&) {
    if (_visualHolder && !IsPipe()) {  // glass doesn't stretch
        Tweens::CompleteAll(*_visualHolder);
        Tween::PunchScale(*_visualHolder, {0.13f, 0.13f, 0.13f}, 0.2f);
    }
    ShowHit();
    Emit(_hitSfx);
}

void CellBlock::GiveWay() {
    if (!_visualHolder) return;
    Tweens::CompleteAll(*_visualHolder);
    Tween::PunchScale(*_visualHolder, {0.12f, -0.14f}, 0.25f, 6).InRealTime();
}

void CellBlock::ShowHit() const {
    if (_hitVFX) _hitVFX->Play();
    if (!_hitFlash) return;
    Tweens::KillAll(*_hitFlash);
    _hitFlash->colour.a = 1;
    Tween::To<&SpriteRenderer::colour>(*_hitFlash, _hitFlash->colour.WithAlpha(0), 0.12f).Along(InQuad);
}

void CellBlock::OnPurchase() {
    IsPurchased = true;
    OnPurchaseEvent.Raise();
}

void CellBlock::SetColor(const std::string& colorString, float duration) {
    Colour colour;
    if (!Colour::Parse(colorString, colour) || !_visualHolder) return;
    const auto sprites = _visualHolder->GetAllInChildren<SpriteRenderer>();
    for (SpriteRenderer& sprite : Living(sprites)) {
        Tweens::KillAll(sprite);
        Tween::To<&SpriteRenderer::colour>(sprite, colour, duration);
    }
}

void CellBlock::SetColliderState(bool state) {
    if (auto* collider = Get<Collider>()) collider->SetEnabled(state);
}

Vector CellBlock::Middle() const { return _bend ? _bend->WorldPosition() : WorldPosition(); }

bool CellBlock::FacesBall(Direction ballDirection) const {
    const auto isOneOf = [this](Direction first, Direction second) {
        return ReferenceDirection == first || ReferenceDirection == second;
    };
    switch (ballDirection) {
    case Direction::Up: return isOneOf(Direction::RightDown, Direction::LeftDown);
    case Direction::Right: return isOneOf(Direction::LeftUp, Direction::LeftDown);
    case Direction::Down: return isOneOf(Direction::RightUp, Direction::LeftUp);
    case Direction::Left: return isOneOf(Direction::RightUp, Direction::RightDown);
    default: return false;
    }
}

bool CellBlock::CanBallEnter(Direction ballDirection) const {
    if (blockType == BlockType::Unit) return false;
    if (IsPipe() || !IsSide(ballDirection)) return IsPipe();
    return BounceDirection[static_cast<size_t>(SideIndex(ballDirection))] == Direction::None ||
           FacesBall(ballDirection);
}

Direction CellBlock::GetBounceDirectionFromNeighborCell(const Cell* neighborCell) const {
    if (!neighborCell || !MyCell) return Direction::None;
    const auto& neighbours = MyCell->NeighborCells;
    const auto side = std::ranges::find(neighbours, neighborCell, &Ref<Cell>::Get);
    return side == neighbours.end() ? Direction::None : BounceDirection[static_cast<size_t>(side - neighbours.begin())];
}
