#include "toolkit/KTimer.h"
#include <limits>

constexpr float Endless = std::numeric_limits<float>::infinity();

KTimer::~KTimer() { KTimerManager::Release(*this); }

void KTimer::Start(float waitTime) {
    if (!KTimerManager::Instance()) return;
    WaitTime = waitTime;
    if (_place < 0) KTimerManager::Register(*this);
    SetTimeLeft(waitTime);
}

void KTimer::Pause() {
    _timeLeft = TimeLeft();
    _isPaused = true;
    SetTimeLeft(_timeLeft);
}
void KTimer::UnPause() {
    const float timeLeft = TimeLeft();
    _isPaused = false;
    SetTimeLeft(timeLeft);
}

void KTimer::Stop(bool invokeFinished) {
    SetTimeLeft(0);
    if (invokeFinished) Finished.Raise();
}

float KTimer::TimeLeft() const {
    return _place < 0 || _isPaused ? _timeLeft : KTimerManager::_timesLeft[static_cast<size_t>(_place)];
}

void KTimer::SetTimeLeft(float seconds) {
    _timeLeft = seconds;
    if (_place >= 0)
        KTimerManager::_timesLeft[static_cast<size_t>(_place)] = _isPaused && seconds > 0 ? Endless : seconds;
}

void KTimerManager::Register(KTimer& timer) {
    timer._place = static_cast<int>(_timers.size());
    _timers.push_back(&timer);
    _timesLeft.push_back(Endless);
}

void KTimerManager::Release(KTimer& timer) {
    if (timer._place < 0) return;
    timer._timeLeft = timer.TimeLeft();
    _timers[static_cast<size_t>(timer._place)] = nullptr;
    _timesLeft[static_cast<size_t>(timer._place)] = Endless;
    ++_emptyPlaces;
    timer._place = -1;
}

void KTimerManager::OnFrame() {
    if (_emptyPlaces > _timers.size() / 4) DropEmptyPlaces();
    const float step = Time::Step();
    int elapsed = 0;
    for (float& timeLeft : _timesLeft) {
        timeLeft = std::max(timeLeft - step, 0.f);
        elapsed += timeLeft <= 0;
    }
    if (!elapsed) return;

    for (size_t i = _timers.size(); i-- > 0;) {  // whoever is started by these waits for the next frame
        if (_timesLeft[i] > 0) continue;
        KTimer& timer = *_timers[i];
        if (timer.IsOneShot || !timer._owner) {
            Release(timer);
            _finished.emplace_back(timer);
        } else {
            timer.SetTimeLeft(timer.WaitTime);
            timer.Finished.Raise();
        }
    }
    for (; !_finished.empty(); _finished.pop_back()) {  // the first one that was started comes first
        KTimer* timer = _finished.back();
        if (!timer || !timer->_owner) continue;
        timer->SetTimeLeft(0);
        timer->Finished.Raise();
    }
}

void KTimerManager::DropEmptyPlaces() {
    size_t count = 0;
    for (size_t i = 0; i < _timers.size(); ++i) {
        if (!_timers[i]) continue;
        _timers[i]->_place = static_cast<int>(count);
        _timers[count] = _timers[i];
        _timesLeft[count++] = _timesLeft[i];
    }
    _timers.resize(count);
    _timesLeft.resize(count);
    _emptyPlaces = 0;
}

void KTimerManager::OnDestroy() {
    for (KTimer* timer : _timers)
        if (timer) Release(*timer);
    DropEmptyPlaces();
}
