#pragma once
#include "base/Date.h"
#include "scene/WiredEvent.h"

class Label;

// Counts down to a moment that outlives the game's runs, by the trusted clock, and writes what is left: "05h 03m 09s".
class TimeCounter : public Component {
public:
    static void Describe(Description& counter);

    void LoadAndResetTime();  // goes on with what was kept; begins anew when nothing was
    void LoadTime();
    void ResetTime(int newSeconds = 0);                          // 0: as long as last time
    static void Begin(const std::string& saveKey, int seconds);  // also where no counter shows it yet
    void Check();                                                // raises the event that fits
    void DeleteData();
    void UpdateTimer(bool isActive);  // writes the text every second, or no more
    bool IsComplete() const;

    double GetTimeSpanDistance() const;  // seconds left; below 0 afterwards
    int GetDistanceSeconds() const;
    std::string GetTimeFullString() const { return GetTimeFullString(GetTimeSpanDistance()); }
    static std::string GetTimeFullString(double secondsLeft);
    std::string GetTimeString() const;  // without the parts that are 0

    Ref<Label> timerText;
    std::string saveKey;  // in the key-value store; empty: it isn't kept
    int seconds = 86400;
    bool updateActive = false;
    WiredEvent<> OnStartEvent, OnEndEvent;
    WiredEvent<std::string> OnUpdateEvent;
    bool IsRuning = false;

private:
    Routine Tick();
    void BeginTicking();
    void ShowTime();
    Date _saveDateTime;
    int _length = 0;  // of the countdown that is under way
    Routine _ticking;
};
