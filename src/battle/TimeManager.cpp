#include "battle/TimeManager.h"
#include "combat/MovableJobHandler.h"
#include "services/NoAdGiftBox.h"

constexpr float RealStep = 0.02f;  // seconds between two fixed steps, whatever the speed

void TimeManager::Describe(Description& manager) { manager.Fields<&TimeManager::_doubleSpeedTimeScale>(); }

void TimeManager::SetGamePauseState(bool shouldPause) {
    _isGamePaused = shouldPause;
    if (auto* movers = MovableJobHandler::Instance()) movers->isPaused = shouldPause;
    if (shouldPause) Time::SetScale(0);
    else SetDoubleSpeedState(IsDoubleSpeedActive);
    OnGamePausedEvent.Raise(shouldPause);
}

void TimeManager::SetDoubleSpeedState(bool state) { SetScale(state ? _doubleSpeedTimeScale : 1, state); }
void TimeManager::SetSpeedState(float speed) { SetScale(speed, speed > 1); }

void TimeManager::SetScale(float scale, bool isFast) {
    Time::SetScale(_isGamePaused ? 0 : scale);
    Time::SetFixedStep(RealStep * scale);
    IsDoubleSpeedActive = isFast;
    OnDoubleSpeedEvent.Raise(isFast);
}

void TimeManager::OnStart() { NoAdGiftBox::OnClosedEvent.Add<&TimeManager::Resume>(this); }
