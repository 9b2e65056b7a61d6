#pragma once
#include "toolkit/Singletons.h"

// Speeds the battle up, and lets it stand still while anybody holds a BattlePause. A speed that is chosen meanwhile
// holds afterwards.
class TimeManager : public SingletonNonpersistent<TimeManager> {
public:
    static void Describe(Description& manager);

    void SetDoubleSpeedState(bool state);
    void SetSpeedState(float speed);  // any speed, for developers
    bool IsGamePaused() const { return _pauseCount > 0; }
    bool IsDoubleSpeed() const { return IsDoubleSpeedActive; }  // also while it is paused

    Event<bool> OnGamePausedEvent;   // the first pause has begun, or the last one has ended
    Event<bool> OnDoubleSpeedEvent;  // also when a pause ends

private:
    friend class BattlePause;
    void OnDestroy() override { Time::SetScale(1); }
    void CountPause(int change);
    void SetGamePauseState(bool shouldPause);
    void SetScale(float scale, bool isFast);

    int _pauseCount = 0;
    bool IsDoubleSpeedActive = false;
    float _doubleSpeedTimeScale = 1.8f;
};

// One reason for the battle to stand still: whoever has one holds it as long as he needs, whatever others do. It ends
// with its owner. Outside a battle it does nothing.
class BattlePause {
public:
    BattlePause() = default;
    BattlePause(const BattlePause&) = delete;
    BattlePause& operator=(const BattlePause&) = delete;
    ~BattlePause() { End(); }

    void Begin();
    void End();

private:
    Ref<TimeManager> _time;  // while it is held
};
