#include "core/TimeCounter.h"
#include "base/Numbers.h"
#include "core/TimeFetcher.h"
#include "store/SaveStore.h"
#include "toolkit/Wording.h"
#include "ui/Graphic.h"

void TimeCounter::Describe(Description& counter) {
    counter.Fields<&TimeCounter::timerText, &TimeCounter::saveKey, &TimeCounter::seconds, &TimeCounter::updateActive,
                   &TimeCounter::OnStartEvent, &TimeCounter::OnEndEvent, &TimeCounter::OnUpdateEvent>();
}

double TimeCounter::GetTimeSpanDistance() const { return TimeFetcher::TimeLeft(_saveDateTime, _length); }
int TimeCounter::GetDistanceSeconds() const { return ToInt(RoundHalfEven(GetTimeSpanDistance())); }
bool TimeCounter::IsComplete() const {
    return (!saveKey.empty() && !SaveStore::Exists(saveKey)) || GetDistanceSeconds() <= 0;
}

void TimeCounter::LoadAndResetTime() {
    if (saveKey.empty()) return;
    if (SaveStore::Exists(saveKey)) LoadTime();
    else ResetTime();
}

void TimeCounter::LoadTime() {
    IsRuning = false;
    if (!saveKey.empty() && SaveStore::Exists(saveKey)) {
        _saveDateTime = SaveStore::Load<Date>(saveKey);
        _length = SaveStore::Load<int>(saveKey + "_seconds", seconds);
        IsRuning = !IsComplete();
    }
    Check();
    if (updateActive) BeginTicking();
    ShowTime();
}

void TimeCounter::Check() {
    if (!IsComplete()) return OnStartEvent.Raise();
    IsRuning = false;
    OnEndEvent.Raise();
}

void TimeCounter::Begin(const std::string& saveKey, int seconds) {
    SaveStore::Save(saveKey, TimeFetcher::UtcNow().Plus(seconds));
    SaveStore::Save(saveKey + "_seconds", seconds);
}

void TimeCounter::ResetTime(int newSeconds) {
    if (newSeconds > 0) seconds = newSeconds;
    _length = seconds;
    _saveDateTime = TimeFetcher::UtcNow().Plus(seconds);
    if (!saveKey.empty()) Begin(saveKey, seconds);
    IsRuning = true;
    OnStartEvent.Raise();
    ShowTime();
}

void TimeCounter::DeleteData() { SaveStore::Delete(saveKey); }

void TimeCounter::UpdateTimer(bool isActive) {
    updateActive = isActive;
    _ticking.Stop();
    if (isActive) BeginTicking();
}

void TimeCounter::BeginTicking() {
    _ticking.Stop();
    if (Object().IsActiveInScene()) _ticking = Tick();
}

Routine TimeCounter::Tick() {
    do {
        OnUpdateEvent.Raise(GetTimeFullString());
        ShowTime();
        if (IsRuning && IsComplete()) {
            IsRuning = false;
            OnEndEvent.Raise();
        }
        co_await RealSeconds(1);
    } while (updateActive && IsRuning);
}

void TimeCounter::ShowTime() {
    if (timerText && Object().IsActiveInScene()) timerText->text = GetTimeFullString();
}

std::string TimeCounter::GetTimeFullString(double secondsLeft) {
    if (secondsLeft < 0) return "-- : -- : --";
    return WrittenTime(secondsLeft, {{86400, "{0:D2}d {1:D2}h {2:D2}m "}, {0, "{1:D2}h {2:D2}m {3:D2}s"}});
}

std::string TimeCounter::GetTimeString() const {
    if (GetTimeSpanDistance() <= -1) return {};
    return WrittenTime(GetTimeSpanDistance(), {{0, "[{0:D2}d ][{1:D2}h ][{2:D2}m ]{3:D2}s"}});
}
