#pragma once
#include "base/Event.h"
#include "toolkit/Singletons.h"

// Pauses the battle and speeds it up. Pauses don't nest: the first one to end ends them all. A speed that is chosen
// during a pause holds after it.
class TimeManager : public SingletonNonpersistent<TimeManager> {
public:
    static void Describe(Description& manager);

    void SetGamePauseState(bool shouldPause);
    void SetDoubleSpeedState(bool state);
    void SetSpeedState(float speed);  // any speed, for developers
    bool IsGamePaused() const { return _isGamePaused; }
    bool IsDoubleSpeed() const { return IsDoubleSpeedActive; }  // also while it is paused

    Event<bool> OnGamePausedEvent;
    Event<bool> OnDoubleSpeedEvent;  // also when a pause ends

private:
    void OnStart() override;
    void Resume() { SetGamePauseState(false); }
    void SetScale(float scale, bool isFast);

    bool _isGamePaused = false, IsDoubleSpeedActive = false;
    float _doubleSpeedTimeScale = 1.8f;
};
