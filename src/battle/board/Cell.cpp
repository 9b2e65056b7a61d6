#include "battle/board/Cell.h"
#include "battle/GameManager.h"
#include "battle/board/BallConfig.h"
#include "battle/board/CellBlock.h"
#include "platform/Device.h"
#include "render/Renderer.h"
#include "render/Sprite.h"
#include "units/UnitCommon.h"

void Cell::Describe(Description& cell) {
    cell.Fields<&Cell::IsPlacable, &Cell::VisualHolder, &Cell::_floor, &Cell::_darkFloor, &Cell::_highlght,
                &Cell::_attackDebuffParticle>();
}

void Cell::Initialize(int row, int column) {
    Row = row;
    Column = column;
    Speed = BallConfig::Instance().DefaultSpeed;
    if (_floor && (row + column) % 2) _floor->sprite = _darkFloor;
}

void Cell::OnPassthrough(Ball& ball) {
    if (!CellBlock) {
        Tweens::CompleteAll(Object());
        Tween::PunchScale(Object(), {0.1f, 0.1f, 0.1f}, 0.3f, 3);
    }
    OnPassthroughEvent.Raise(ball);
}

Cell* Cell::GetCellInDirection(Direction direction) const {
    if (NeighborCells.empty()) {
        Log::Error("NeighborCells is null");
        return nullptr;
    }
    return IsSide(direction) ? NeighborCells[static_cast<size_t>(SideIndex(direction))].Get() : nullptr;
}

void Cell::AddPlacalbeItem(class CellBlock& item) {
    CellBlock = item;
    IsOccupied = true;
    TellUnit(DamageDebuffMultiplier);
}

void Cell::RemovePlacalbeItem() {
    TellUnit(1);
    CellBlock = nullptr;
    IsPlacable = true;
    IsOccupied = false;
    Speed = BallConfig::Instance().DefaultSpeed;
}

void Cell::JoinRing() {
    isBoundingCell = true;
    IsPlacable = false;
    Speed = BallConfig::Instance().PipeSpeed();
    SetVisualState(false);
}

void Cell::SetVisualState(bool state) {
    if (VisualHolder) VisualHolder->SetActive(state);
}

void Cell::ToggleHighlight(bool state) {
    if (_highlght && _highlght->IsActive() == state) return;
    if (_highlght) _highlght->SetActive(state);
    if (state) Device::Tap(false);
}

void Cell::ApplyDamageDebuff(float multiplier, int waveDuration) {
    if (!HasDamageDebuff) GameManager::OnWaveEndEvent.Add<&Cell::OnWaveEnd>(this);
    HasDamageDebuff = true;
    _remainingDebuffWaves = std::max(1, waveDuration);
    DamageDebuffMultiplier = std::clamp(multiplier, 0.f, 1.f);
    if (_attackDebuffParticle && !_attackDebuffParticle->IsPlaying()) _attackDebuffParticle->Play();
    TellUnit(DamageDebuffMultiplier);
}

void Cell::ClearDamageDebuff() {
    GameManager::OnWaveEndEvent.Remove<&Cell::OnWaveEnd>(this);
    HasDamageDebuff = false;
    _remainingDebuffWaves = 0;
    DamageDebuffMultiplier = 1;
    if (_attackDebuffParticle) _attackDebuffParticle->Stop();
    TellUnit(1);
}

void Cell::OnWaveEnd() {
    if (--_remainingDebuffWaves <= 0) ClearDamageDebuff();
}

void Cell::TellUnit(float multiplier) const {
    UnitCommon* unit = CellBlock ? CellBlock->Object().GetInChildren<UnitCommon>(false) : nullptr;
    if (unit) unit->SetDamageDebuffMultiplier(multiplier);
}
