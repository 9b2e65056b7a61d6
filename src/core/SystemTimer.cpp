#include "core/SystemTimer.h"
#include "store/Preferences.h"
#include "toolkit/VNTExtension.h"
#include "ui/Graphic.h"

static Date DeviceSecond() { return Date::FromUnix(std::floor(Time::Utc())); }

void SystemTimer::Describe(Description& timer) {
    timer.Fields<&SystemTimer::All_OK_Stuff_To_Enable, &SystemTimer::All_NOT_OK_Stuff_To_Enable,
                 &SystemTimer::OnTimeFinished, &SystemTimer::OnSetDateTime, &SystemTimer::OnForceCancel,
                 &SystemTimer::OnTimerTick, &SystemTimer::_timerText, &SystemTimer::saveFileName, &SystemTimer::seconds,
                 &SystemTimer::_dateFormat>();
    timer.Operations<&SystemTimer::StartTimer, &SystemTimer::CheckTime, &SystemTimer::ForceCancelTimer>();
}

double SystemTimer::SecondsLeft() const {
    Date end;
    return Date::Parse(Preferences::GetText(saveFileName), _dateFormat, end) ? end - DeviceSecond() : 0;
}

void SystemTimer::Keep(double secondsLeft) {
    _timeDifference = secondsLeft;
    Preferences::SetText(saveFileName, DeviceSecond().Plus(secondsLeft).Format(_dateFormat));
}

void SystemTimer::StartTimer() {
    if (Preferences::Has(saveFileName)) CheckTime();
    else SetTime(seconds);
}

void SystemTimer::SetTime(int duration) {
    Keep(duration);
    _startCountDown = true;
    OnSetDateTime.Raise(Preferences::GetText(saveFileName));
    OnAllOk();
}

void SystemTimer::CheckTime() {
    OnAllOk();
    _timeDifference = std::max(SecondsLeft(), 0.0);
    _startCountDown = _timeDifference > 0;
    if (_startCountDown) return;
    SetTimerText("Done");
    Preferences::Delete(saveFileName);
    OnTimeFinished.Raise();
}

void SystemTimer::DecreaseTime(int amount, const Callback<>& endCallback) {
    Keep(std::max(SecondsLeft() - amount, 0.0));
    Log::Info("Decrease");
    if (_timeDifference == 0) endCallback();
}

void SystemTimer::ForceCancelTimer() {
    Preferences::Delete(saveFileName);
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
    std::string text;
    for (const auto& [count, unit] :
         {std::pair{seconds / 3600 % 24, 'H'}, {seconds / 60 % 60, 'M'}, {seconds % 60, 'S'}})
        if (count > 0) text += Text(text.empty() ? "" : " ", count, unit);
    return text;
}

void SystemTimer::SetTimerText(std::string text) {
    if (_timerText) _timerText->text = std::move(text);
}

void SystemTimer::ShowState(bool isOk) {
    for (SceneObject& object : Living(All_OK_Stuff_To_Enable)) object.SetActive(isOk);
    for (SceneObject& object : Living(All_NOT_OK_Stuff_To_Enable)) object.SetActive(!isOk);
}
