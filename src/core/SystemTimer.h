#pragma once
#include "base/Date.h"
#include "scene/WiredEvent.h"
#include "toolkit/Callback.h"

// One reading of the device's clock, written as a timer keeps its end.
struct TimeData {
    std::string dateTime;
};

// A countdown by the device's own clock, whose end is kept in the preferences. It does nothing by itself: its owner
// checks it and has it shown. What must not be cheated takes a TimeCounter.
class SystemTimer : public Component {
public:
    static void Describe(Description& timer);

    void StartTimer();  // goes on with what was kept, or begins anew
    void SetTime(int duration);
    void CheckTime();
    void DecreaseTime(int amount, const Callback<>& endCallback);
    void ForceCancelTimer();
    bool IsTimerRunning() const { return SecondsLeft() > 0; }
    int GetRemainingTime() const { return static_cast<int>(std::ceil(_timeDifference)); }  // at the last check
    void DisplayTime(float timeToDisplay);
    void SetTimeOnly(int duration) { _seconds = duration; }  // of the next countdown
    void SetSaveKey(std::string saveKey) { _saveFileName = std::move(saveKey); }
    std::string NextUnlockTime() const;  // the end as it is kept; empty when there is none
    void OnAllOk() { ShowState(true); }
    void OnOnServerError();
    static std::string SecondsToTimeString(int seconds);  // "1H 5M 3S"; whole days don't show

    WiredEvent<> OnTimeFinished, OnForceCancel;
    WiredEvent<std::string> OnSetDateTime;
    WiredEvent<int, std::string> OnTimerTick;

private:
    TimeData GetServerDateTime() const;
    Date Now() const;            // no finer than its format
    double SecondsLeft() const;  // 0 when nothing is kept, and, reported, when that can't be read
    void Keep(double secondsLeft);
    void SetTimerText(std::string text);
    void ShowState(bool isOk);

    std::vector<Ref<SceneObject>> All_OK_Stuff_To_Enable, All_NOT_OK_Stuff_To_Enable;
    Ref<class Label> _timerText;
    std::string _saveFileName;  // its key
    int _seconds = 0;
    std::string _dateFormat = "MM/dd/yyyy HH:mm:ss";
    double _timeDifference = 60;
    bool _startCountDown = false;
};
