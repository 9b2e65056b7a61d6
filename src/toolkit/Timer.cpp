#include "toolkit/Timer.h"

Timer& Timer::CreateNew(SceneObject& attachedTo, float waitTime, bool isOneShot) {
    Timer& timer = attachedTo.Add<Timer>();
    timer.WaitTime = waitTime;
    timer.IsOneShot = isOneShot;
    return timer;
}

void Timer::Start(Clock clock, float waitTime) {
    if (!Object().IsActiveInScene()) return;
    const bool isCounting = _timeLeft > 0;
    _timeLeft = waitTime;
    IsFinished = false;
    if (isCounting) return;
    Routines::StopAll(*this);
    Count(clock);
}

void Timer::StopTimer(bool invokeFinished) {
    Routines::StopAll(*this);
    _timeLeft = 0;
    IsFinished = true;
    if (invokeFinished) Finished.Raise();
}

static float StepOf(Clock clock) { return clock == Clock::Real ? Time::RealStep() : Time::Step(); }

Routine Timer::Count(Clock clock) {
    while (_timeLeft > 0) {
        _timeLeft -= StepOf(clock);
        Ticked.Raise();
        co_await NextFrame();
    }
    _timeLeft = 0;
    IsFinished = true;
    Finished.Raise();
    if (IsOneShot) co_return;
    if (WaitTime <= 0) co_await NextFrame();  // or it would never come to an end
    Start(clock, WaitTime);
}

Routine Timer::CallDelayed(float delay, std::function<void()> callback) {
    for (; delay > 0; delay -= Time::Step()) co_await NextFrame();
    if (callback) callback();
}
