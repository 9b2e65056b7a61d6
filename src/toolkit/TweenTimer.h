#pragma once

namespace Vantrel {

// A countdown on game time that can be paused, for whoever wants to hear of every step. It ends with its object.
class Timer : public Tracked {
public:
    void StartTimer(Tracked& object);
    void Pause();
    void Resume() { _tween.SetPaused(false); }
    void StopTimer();
    bool IsRunning() const { return _tween.IsRunning() && !_tween.IsPaused(); }
    float PassedTime() const { return _currentTime; }

    float TotalTime = 140;  // seconds
    Event<> OnTimerStart, OnTimerPause, OnTimerStop, OnTimerEnd;
    Event<float> OnTimerUpdate;  // seconds left

private:
    Tween _tween;
    float _currentTime = 0;
};

}
