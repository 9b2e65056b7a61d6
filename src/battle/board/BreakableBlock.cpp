#include "battle/board/BreakableBlock.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "render/Renderer.h"
#include "render/Sprite.h"
#include "toolkit/VNTExtension.h"
#include "units/PlacableItem.h"

constexpr float RemovalDelay = 2;  // seconds in which the last splinters fly

void BreakableBlock::Describe(Description& rock) {
    CellBlock::Describe(rock);
    rock.Fields<&BreakableBlock::_spriteRenderer, &BreakableBlock::_rockSprites, &BreakableBlock::_requiredHitToBreak,
                &BreakableBlock::_coinReward, &BreakableBlock::_coinVisualHolder, &BreakableBlock::_breakVFX>();
}

void BreakableBlock::OnStart() {
    if (MyCell) MyCell->IsPlacable = false;
}

void BreakableBlock::OnBounceBall(Ball&) {
    const bool isFight = GameManager::IsInState(GameState::Gameplay);
    if (isFight && _currentHit == _requiredHitToBreak) return;
    Tweens::CompleteAll(Object());
    Tween::PunchPosition(Object(), {0.05f, 0.05f, 0.05f}, isFight ? 0.2f : 0.15f, 20);
    if (!isFight) return;

    ++_currentHit;
    ShowCracks();
    if (_currentHit == _requiredHitToBreak) OnBreak();
    else if (_hitVFX) _hitVFX->Play();
}

void BreakableBlock::Keep(RunRecord& run) {
    run.Fields<&BreakableBlock::_currentHit>(*this);
    if (!run.IsBack()) return;
    _currentHit = std::clamp(_currentHit, 0, _requiredHitToBreak - 1);
    ShowCracks();
}

void BreakableBlock::ShowCracks() {
    if (!_spriteRenderer || _rockSprites.empty()) return;
    const int damage = VNTUtility::MapToInt(static_cast<float>(_currentHit), 0, _requiredHitToBreak, 0,
                                            static_cast<int>(_rockSprites.size()) - 1);
    _spriteRenderer->sprite = _rockSprites[static_cast<size_t>(damage)];
}

void BreakableBlock::OnBreak() {
    _currentHit = _requiredHitToBreak;
    if (_breakVFX) _breakVFX->Play();
    if (_visualHolder) _visualHolder->SetActive(false);
    BounceDirection.assign(4, Direction::None);
    if (MyCell) {
        MyCell->SetVisualState(true);
        MyCell->RemovePlacalbeItem();
    }
    if (auto* coins = CoinManager::Instance()) coins->FlyCoin(&Object(), static_cast<float>(_coinReward), 3, 50, 1);
    if (InsideCellBlock && MyCell) Free(*InsideCellBlock, *MyCell);
    if (auto* board = GridManager::Instance()) board->OnGridUpdate();
    DestroyAfter(Object(), RemovalDelay);
}

void BreakableBlock::Free(CellBlock& piece, Cell& cell) {
    InsideCellBlock = nullptr;
    if (const auto* board = GridManager::Instance(); board && board->UnitHolder)
        piece.Object().SetParentKeepingPlace(*board->UnitHolder);
    auto* item = dynamic_cast<PlacableItem*>(&piece);
    if (item) item->CanBeDragged = item->CanBePlaced = true;
    piece.IsPurchased = true;
    piece.OnPlaceOnCell(cell);
    cell.IsPlacable = item != nullptr;  // a tower can be merged into or exchanged at once, an obstacle never
}

void BreakableBlock::Enclose(CellBlock& piece) {
    InsideCellBlock = piece;
    piece.SetColliderState(false);
    ChangeCoinVisualState(false);
}

void BreakableBlock::ChangeCoinVisualState(bool state) {
    if (_coinVisualHolder) _coinVisualHolder->SetActive(state);
}
