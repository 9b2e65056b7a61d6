#include "toolkit/TweenTimer.h"

void Vantrel::Timer::StartTimer(Tracked& object) {
    _tween.Kill();
    _currentTime = 0;
    const auto step = [this](float share) {
        _currentTime = share * TotalTime;
        OnTimerUpdate.Raise(TotalTime - _currentTime);
    };
    _tween =
        Tween::Change(object, TotalTime, [](float) {}).OnStep(this, step).Then(this, [this] { OnTimerEnd.Raise(); });
    OnTimerStart.Raise();
}

void Vantrel::Timer::Pause() {
    if (!IsRunning()) return;
    _tween.SetPaused(true);
    OnTimerPause.Raise();
}

void Vantrel::Timer::StopTimer() {
    if (!_tween.IsRunning()) return;
    _tween.Kill();
    _currentTime = 0;
    OnTimerStop.Raise();
}
