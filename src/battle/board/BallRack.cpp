#include "battle/board/BallRack.h"
#include "battle/board/GridManager.h"

void BallRack::Describe(Description& rack) { rack.Fields<&BallRack::_balls>(); }
void BallRack::OnStart() { GridManager::Instance()->OnBallAddEvent.Add<&BallRack::OnBallAdd>(this); }

void BallRack::OnBallAdd() {
    const auto added = static_cast<size_t>(GridManager::Instance()->BallCount) - 1;
    if (added >= _balls.size()) return;
    _balls[added]->SetActive(true);
    Tween::PunchScale(*_balls[added], {0.3f, 0.3f}, 0.3f, 2);
}
