#pragma once
#include "base/Date.h"
#include "base/Event.h"
#include "core/TimerManager.h"
#include "scene/Routine.h"

// The clock on the wall, in UTC. It asks the time of the web once, and from then on counts by itself, so that nobody
// gains anything by turning the device's clock. Until a source has answered it goes by the device and isn't trusted.
class TimeFetcher : public Component {
public:
    static constexpr double SecondsADay = 24 * 60 * 60;
    static void Describe(Description& fetcher);

    static TimeFetcher* Instance() { return _instance; }
    static Date UtcNow();
    static Date LocalUtcNow() { return Date::FromUnix(Time::Utc()); }  // the device's
    static long long UnixTimeSeconds() { return ToUnixTimeSeconds(UtcNow()); }
    static long long ToUnixTimeSeconds(Date dateTime) { return static_cast<long long>(dateTime.ToUnix()); }
    static bool Trusted() { return _trusted; }
    static bool FreshRun() { return _freshRun; }  // no fetch has ended yet, or one is under way
    static void Refresh();                        // asks again, unless it is trusted

    // As soon as the clock is trusted, then at each midnight: just before, and once more just after.
    static inline Event<> OnNewDays;

    static bool TryParseDateTime(std::string_view json, Date& parsed);

    // Answers like a source while none is set; the game's services name it.
    static inline std::string (*StandIn)() = nullptr;

    std::vector<std::string> TimeApiUrls;  // in the order in which they are tried; HTTPS only
    int timeoutSeconds = 10;               // for each
    bool verboseLog = true;

private:
    void OnWake() override;
    void StartFetchIfNeeded();
    Routine Fetch();
    Routine Ask(std::string address);
    void Take(std::string_view answer, std::string_view source);
    static void Anchor(Date time);
    static void RunNewDays();
    static void ScheduleNextDayCallbacks();

    static inline Ref<TimeFetcher> _instance;
    static inline bool _trusted = false, _freshRun = true, _isFetching = false;
    static inline Date _syncedUtcTime;         // the time at the anchor
    static inline double _syncedRealtime = 0;  // the real time at which it was
    static inline int _nextPass = 0;
};
