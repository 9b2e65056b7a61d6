#include "core/SystemTimer.h"
#include "store/Preferences.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/Wording.h"
#include "ui/Graphic.h"

void SystemTimer::Describe(Description& timer) {
    timer.Fields<&SystemTimer::All_OK_Stuff_To_Enable, &SystemTimer::All_NOT_OK_Stuff_To_Enable,
                 &SystemTimer::OnTimeFinished, &SystemTimer::OnSetDateTime, &SystemTimer::OnForceCancel,
                 &SystemTimer::OnTimerTick, &SystemTimer::_timerText, &SystemTimer::_saveFileName,
                 &SystemTimer::_seconds, &SystemTimer::_dateFormat>();
    timer.Operations<&SystemTimer::StartTimer, &SystemTimer::CheckTime, &SystemTimer::ForceCancelTimer,
                     &SystemTimer::SetTime, &SystemTimer::SetTimeOnly, &SystemTimer::SetSaveKey>();
}

TimeData SystemTimer::GetServerDateTime() const { return {Date::FromUnix(Time::Utc()).Format(_dateFormat)}; }

Date SystemTimer::Now() const {
    Date now;
    Date::Parse(GetServerDateTime().dateTime, _dateFormat, now);
    return now;
}

std::string SystemTimer::NextUnlockTime() const { return Preferences::GetText(_saveFileName); }

double SystemTimer::SecondsLeft() const {
    const std::string kept = NextUnlockTime();
    if (Date end; Date::Parse(kept, _dateFormat, end)) return end - Now();
    if (!kept.empty()) Log::Error("the timer '", _saveFileName, "' can't read its end '", kept, "'");
    return 0;
}

void SystemTimer::Keep(double secondsLeft) {
    _timeDifference = secondsLeft;
    Preferences::SetText(_saveFileName, Now().Plus(secondsLeft).Format(_dateFormat));
}

void SystemTimer::StartTimer() {
    if (Preferences::Has(_saveFileName)) CheckTime();
    else SetTime(_seconds);
}

void SystemTimer::SetTime(int duration) {
    Keep(duration);
    _startCountDown = true;
    OnSetDateTime.Raise(NextUnlockTime());
    OnAllOk();
}

void SystemTimer::CheckTime() {
    OnAllOk();
    _timeDifference = std::max(SecondsLeft(), 0.0);
    _startCountDown = _timeDifference > 0;
    if (_startCountDown) return;
    SetTimerText("Done");
    Preferences::Delete(_saveFileName);
    OnTimeFinished.Raise();
}

void SystemTimer::DecreaseTime(int amount, const Callback<>& endCallback) {
    Keep(std::max(SecondsLeft() - amount, 0.0));
    Log::Info("Decrease");
    if (_timeDifference == 0) endCallback();
}

void SystemTimer::ForceCancelTimer() {
    Preferences::Delete(_saveFileName);
    _startCountDown = false;
    OnForceCancel.Raise();
}

void SystemTimer::DisplayTime(float timeToDisplay) {
    if (!_startCountDown) return;
    const int whole = static_cast<int>(std::ceil(timeToDisplay));
    const std::string text = VNTExtension::SecondsToTimeString(whole);
    OnTimerTick.Raise(whole, text);
    SetTimerText(text);
}

void SystemTimer::OnOnServerError() {
    SetTimerText("Server Error");
    _startCountDown = false;
    ShowState(false);
}

std::string SystemTimer::SecondsToTimeString(int seconds) {
    return WrittenTime(seconds % 86400, {{3600, "{1}H[ {2}M][ {3}S]"}, {60, "{2}M[ {3}S]"}, {0, "[{3}S]"}});
}

void SystemTimer::SetTimerText(std::string text) {
    if (_timerText) _timerText->text = std::move(text);
}

void SystemTimer::ShowState(bool isOk) {
    for (SceneObject& object : Living(All_OK_Stuff_To_Enable)) object.SetActive(isOk);
    for (SceneObject& object : Living(All_NOT_OK_Stuff_To_Enable)) object.SetActive(!isOk);
}
