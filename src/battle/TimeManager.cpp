#include "battle/TimeManager.h"
#include "combat/MovableJobHandler.h"

constexpr float RealStep = 0.02f;  // seconds between two fixed steps, whatever the speed

void TimeManager::Describe(Description& manager) { manager.Fields<&TimeManager::_doubleSpeedTimeScale>(); }

void TimeManager::CountPause(int change) {
    const bool wasPaused = IsGamePaused();
    _pauseCount += change;
    if (IsGamePaused() != wasPaused) SetGamePauseState(IsGamePaused());
}

void TimeManager::SetGamePauseState(bool shouldPause) {
    if (auto* movers = MovableJobHandler::Instance()) movers->isPaused = shouldPause;
    if (shouldPause) Time::SetScale(0);
    else SetDoubleSpeedState(IsDoubleSpeedActive);
    OnGamePausedEvent.Raise(shouldPause);
}

void TimeManager::SetDoubleSpeedState(bool state) { SetScale(state ? _doubleSpeedTimeScale : 1, state); }
void TimeManager::SetSpeedState(float speed) { SetScale(speed, speed > 1); }

void TimeManager::SetScale(float scale, bool isFast) {
    Time::SetScale(IsGamePaused() ? 0 : scale);
    Time::SetFixedStep(RealStep * scale);
    IsDoubleSpeedActive = isFast;
    OnDoubleSpeedEvent.Raise(isFast);
}

void BattlePause::Begin() {
    if (_time) return;
    _time = TimeManager::Instance();
    if (_time) _time->CountPause(1);
}

void BattlePause::End() {
    if (const Ref<TimeManager> time = std::exchange(_time, nullptr)) time->CountPause(-1);
}
