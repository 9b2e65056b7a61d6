#include "battle/board/Ball.h"
#include "battle/board/BallConfig.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "battle/board/GridManager.h"
#include "render/Renderer.h"
#include "units/MergableItem.h"

void Ball::Describe(Description& ball) {
    ball.Fields<&Ball::_launchSpeedBoostCellCount, &Ball::_launchSpeedMultiplier, &Ball::_trailParticles,
                &Ball::_spawnVfx>();
}

void Ball::Initialize(class GridManager& gridManager, Cell& startingCell) {
    GridManager = gridManager;
    CurrentCell = startingCell;
    SetBounceValue(0);
    if (_spawnVfx) _spawnVfx->Play();
}

void Ball::StartMove() {
    GridManager->UpdatePipeBallIndex(_moveCount);
    _moveCount = 0;
    _isReturn = false;
    _launchBoostRemainingCells = _launchSpeedBoostCellCount;
    if (!CurrentCell) return Log::Error("Ball cell not found");

    Object().SetWorldPosition(CurrentCell->WorldPosition());
    Turn(Direction::None);
    Move();
}

void Ball::StopMovement() { _hop.Kill(); }
float Ball::GetFillAmount() const { return BallConfig::Instance().GetFillValue(_ballBounceValue); }

void Ball::Move() {
    TargetCell = CurrentCell->GetCellInDirection(MyDirection);
    if (!TargetCell) return Log::Info("TargetCell not found");

    const CellBlock* next = TargetCell->CellBlock;
    const Direction bounceDirection = next ? next->GetBounceDirectionFromNeighborCell(CurrentCell) : Direction::None;
    if (CellBlock* piece = CurrentCell->CellBlock) piece->OnBounceBall(*this);

    _currentSpeed = SpeedOfHop();
    _hop = Tween::MoveAtSpeed(Object(), EndOfHop(), _currentSpeed)
               .InFixedStep()
               .CarryingOn()
               .Then(this, [this, bounceDirection] { Arrive(bounceDirection); });
}

float Ball::SpeedOfHop() const {
    const BallConfig& config = BallConfig::Instance();
    if (GridManager::IsBallBoostActive) return config.MaxSpeed;
    float speed = config.SpeedIn(*CurrentCell, _ballBounceValue);
    if (_launchBoostRemainingCells > 0 && !CurrentCell->isBoundingCell) speed *= _launchSpeedMultiplier;
    return std::clamp(speed, 0.1f, config.MaxSpeed);
}

// The centre of a pipe or of a bouncer that faces the ball; otherwise the edge between the two cells.
Vector Ball::EndOfHop() {
    const Vector from = CurrentCell->WorldPosition(), to = TargetCell->WorldPosition();
    _isReturn |= TargetCell->isBoundingCell;
    if (!_isReturn) ++_moveCount;
    const CellBlock* piece = TargetCell->CellBlock;
    if (TargetCell->isBoundingCell) return piece ? piece->Middle() : to;
    return piece && piece->IsBouncer() && piece->FacesBall(MyDirection) ? to : (from + to) * 0.5f;
}

void Ball::Arrive(Direction bounceDirection) {
    const bool comesFromPipe = CurrentCell->isBoundingCell;
    CurrentCell = TargetCell;
    CurrentCell->OnPassthrough(*this);
    if (_launchBoostRemainingCells > 0 && !CurrentCell->isBoundingCell) --_launchBoostRemainingCells;
    Turn(bounceDirection);

    int power = CurrentCell->isBoundingCell ? 0 : _ballBounceValue;
    const CellBlock* piece = CurrentCell->CellBlock;
    if (piece && piece->MergableItem && piece->MergableItem->CanIncreaseBallPower) power = piece->MergableItem->Level();
    SetBounceValue(power);

    if (CurrentCell->IsEntryPipe && comesFromPipe) GridManager->OnBallEnterEntryPipe(*this);
    else Move();
}

void Ball::Turn(Direction bounceDirection) {
    if (bounceDirection == Direction::None) {
        const CellBlock* piece = CurrentCell->CellBlock;
        if (piece && piece->FlowDirection != Direction::None) MyDirection = piece->FlowDirection;
    } else if (bounceDirection != MyDirection) {
        MyDirection = bounceDirection;
        _punch.Complete();
        _punch = Tween::PunchScale(Object(), {0.2f, 0.2f, 0.2f}, 0.15f, 6);
    }
}

void Ball::SetBounceValue(int value) {
    const int top = BallConfig::Instance().TopBounceValue();
    _ballBounceValue = std::clamp(value, GridManager::IsBallBoostActive ? top : 0, top);
    for (size_t power = 0; power < _trailParticles.size(); ++power)
        if (TrailRenderer* trail = _trailParticles[power])
            trail->isEmitting = static_cast<int>(power) == _ballBounceValue;
}
