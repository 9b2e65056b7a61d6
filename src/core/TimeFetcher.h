#pragma once
#include "base/Date.h"
#include "core/TimerManager.h"

// The clock on the wall, in UTC. It asks the game's server for the time, or a service of the web, and from then on
// counts by itself: then nobody gains anything by turning the device's clock. Where none of them is named, the device's
// clock is what there is, and is trusted. Where none of them answers it goes by the device, too, but isn't trusted.
class TimeFetcher : public Component {
public:
    static constexpr double SecondsADay = 24 * 60 * 60;
    static void Describe(Description& fetcher);

    static TimeFetcher* Instance() { return _instance; }
    static Date UtcNow();
    static Date LocalUtcNow() { return Date::FromUnix(Time::Utc()); }  // the device's
    static long long UnixTimeSeconds() { return ToUnixTimeSeconds(UtcNow()); }
    static long long ToUnixTimeSeconds(Date dateTime) { return static_cast<long long>(dateTime.ToUnix()); }
    static Date NextMidnight() { return UtcNow().Midnight().Plus(SecondsADay); }
    static double SecondsUntil(Date moment) { return moment - UtcNow(); }  // below 0 once it is past

    // Whoever keeps a moment asks about it here and compares nothing himself, but for the pause between ads. An evening
    // with a wrong clock may have left it in the future: then it counts from when the clock was set right.
    static double TimeLeft(Date end, double wait);  // seconds until a wait ends: never more than all of it
    static double TimeSince(Date moment) { return -TimeLeft(moment, 0); }
    static bool IsNewDay(Date last) { return HasTurned(last, 1); }
    static bool IsNewWeek(Date last) { return HasTurned(last, 7); }  // they begin on Monday
    static Date PutRight(Date moment, double mostSecondsAhead = 0);

    static bool Trusted() { return _trusted; }
    static bool FreshRun() { return _freshRun; }  // no fetch has ended yet, or one is under way
    static void Refresh();                        // asks again, unless it is trusted

    static inline Event<> OnTrustedEvent;
    static inline Event<> OnNewDays;  // at each midnight: just before, and once more just after

    static bool TryParseDateTime(std::string_view json, Date& parsed);

    // The features above name these: the address at which the game's server tells the time, empty without a server; and
    // what answers like a source where there is none.
    static inline std::string (*ServerAddress)() = nullptr;
    static inline std::string (*StandIn)() = nullptr;

    std::vector<std::string> TimeApiUrls;  // tried after the server, in this order; HTTPS only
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

    static bool HasTurned(Date last, int days);
    static void NoteNow();

    static inline Ref<TimeFetcher> _instance;
    static inline bool _trusted = false, _freshRun = true, _isFetching = false;
    static inline Date _syncedUtcTime;         // the time at the anchor
    static inline double _syncedRealtime = 0;  // the real time at which it was
    static inline int _nextPass = 0;
};
