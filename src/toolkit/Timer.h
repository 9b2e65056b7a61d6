#pragma once

// A countdown that is a component, on game or on real time, and that tells each of its steps.
class Timer : public Component {
public:
    static Timer& CreateNew(SceneObject& attachedTo, float waitTime, bool isOneShot = true);  // doesn't start yet

    void StartTimer() { StartTimer(WaitTime); }  // while it counts: only resets its time
    void StartTimer(float waitTime) { Start(Clock::Game, waitTime); }
    void StartTimerRealtime() { StartTimerRealtime(WaitTime); }
    void StartTimerRealtime(float waitTime) { Start(Clock::Real, waitTime); }
    void StopTimer(bool invokeFinished);  // also calls off all delayed callbacks
    void StartDelayedCallback(float delay, std::function<void()> callback) { CallDelayed(delay, std::move(callback)); }
    float TimeLeft() const { return _timeLeft; }

    Event<> Finished, Ticked;
    bool IsOneShot = true;  // otherwise it restarts after finishing
    bool IsFinished = true;
    float WaitTime = 1;  // seconds

private:
    void OnDisable() override { StopTimer(false); }
    void Start(Clock clock, float waitTime);
    Routine Count(Clock clock);
    Routine CallDelayed(float delay, std::function<void()> callback);
    float _timeLeft = 0;
};
