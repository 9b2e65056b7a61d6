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

double TimeCounter::GetTimeSpanDistance() const { return TimeFetcher::TimeLeft(_saveDateTime, seconds); }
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
}

void TimeCounter::ResetTime(int newSeconds) {
    if (newSeconds > 0) seconds = newSeconds;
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

namespace {
struct TimeParts {
    explicit TimeParts(double left)
        : days(ToInt(left / 86400)),
          hours(ToInt(left / 3600) % 24),
          minutes(ToInt(left / 60) % 60),
          seconds(ToInt(left) % 60) {}
    int days, hours, minutes, seconds;
};
}

std::string TimeCounter::GetTimeFullString(double secondsLeft) {
    if (secondsLeft < 0) return "-- : -- : --";
    const auto [days, hours, minutes, seconds] = TimeParts(secondsLeft);
    if (days > 0) return FormattedTime("{0:D2}d {1:D2}h {2:D2}m ", {days, hours, minutes});
    return FormattedTime("{0:D2}h {1:D2}m {2:D2}s", {hours, minutes, seconds});
}

std::string TimeCounter::GetTimeString() const {
    const auto [days, hours, minutes, seconds] = TimeParts(GetTimeSpanDistance());
    std::string text;
    if (days > 0) text += FormattedTime("{0:D2}d ", {days});
    if (hours > 0) text += FormattedTime("{0:D2}h ", {hours});
    if (minutes > 0) text += FormattedTime("{0:D2}m ", {minutes});
    if (seconds >= 0) text += FormattedTime("{0:D2}s", {seconds});
    return text;
}
