/*
 * Moves its enemy down at a steady rate while a sine sways it sideways, writing the position
 * itself on each frame that the enemy may move.
 */
#include "combat/enemies/EnemyEntitySnake.h"
#include "base/Random.h"
#include "combat/enemies/EnemyEntity.h"

void EnemyEntitySnake::Describe(Description& snake) {
    snake.Fields<&EnemyEntitySnake::_xMoveSpeed, &EnemyEntitySnake::_yMoveSpeed, &EnemyEntitySnake::xRange>();
}

void EnemyEntitySnake::OnWake() {
    _enemy = Get<EnemyEntity>();
    _enemy->HasOwnGait = true;
}

void EnemyEntitySnake::OnEnable() { _phase = Random::Between(0.f, 3.f); }

void EnemyEntitySnake::OnFrame() {
    if (!_enemy->CanMove() || _enemy->HasReachedEnd) return;
    const Vector place = WorldPosition();
    // A sine of twice the time repeats about every 3.14 seconds, so phases from 0 to 3 spread over
    // nearly a whole sway.
    const float sway = static_cast<float>(std::sin((Time::Game() + _phase) * 2)) * _xMoveSpeed;
    Object().SetWorldPosition(
        {std::clamp(place.x + sway * Time::Step(), -xRange, xRange), place.y - _yMoveSpeed * Time::Step()});
}
