#include "core/TimeFetcher.h"
#include "net/Http.h"
#include "scene/Scenes.h"
#include "store/Preferences.h"

constexpr const char* Pattern = "yyyy-MM-dd HH:mm:ss";
constexpr size_t MostLoggedCharacters = 200;
constexpr const char *LatestKey = "clock_latest", *SetRightKey = "clock_set_right";

void TimeFetcher::Describe(Description& fetcher) {
    fetcher.Fields<&TimeFetcher::TimeApiUrls, &TimeFetcher::timeoutSeconds, &TimeFetcher::verboseLog>();
}

void TimeFetcher::Anchor(Date time) {
    _syncedUtcTime = time;
    _syncedRealtime = Time::Real();
}

Date TimeFetcher::UtcNow() {
    if (!_trusted && _freshRun) return LocalUtcNow();
    return _syncedUtcTime.Plus(std::max(0.0, Time::Real() - _syncedRealtime));
}

void TimeFetcher::OnWake() {
    if (_instance) return Destroy(Object());
    _instance = this;
    World::AtEnd([] { _nextPass = 0; });  // the next world numbers its calls anew
    _trusted = _isFetching = false;
    Anchor(LocalUtcNow());
    StartFetchIfNeeded();
}

void TimeFetcher::Refresh() {
    if (_instance) _instance->StartFetchIfNeeded();
    else Log::Warning("[TimeFetcher] 没有实例，无法刷新网络时间。请确保场景中挂了 TimeFetcher。");
}

void TimeFetcher::StartFetchIfNeeded() {
    if (_trusted) {
        _freshRun = false;
        if (verboseLog) Log::Info("[TimeFetcher] Already trusted. Skip fetch.");
    } else if (_isFetching) {
        if (verboseLog) Log::Info("[TimeFetcher] Already fetching. Skip duplicate request.");
    } else {
        Fetch();
    }
}

Routine TimeFetcher::Fetch() {
    _isFetching = _freshRun = true;
    const std::string server = ServerAddress ? ServerAddress() : "";
    if (!server.empty()) co_await Ask(server);
    for (size_t i = 0; i < TimeApiUrls.size() && !_trusted; ++i) {
        if (TimeApiUrls[i].starts_with("https://")) co_await Ask(TimeApiUrls[i]);
        else Log::Warning("❌ '", TimeApiUrls[i], "' is no HTTPS address");
    }
    if (server.empty() && TimeApiUrls.empty() && StandIn) Take(StandIn(), "the device");
    if (!_trusted) {
        Anchor(LocalUtcNow());
        Log::Warning("⚠️ All time sources failed, fallback to local UTC: ", _syncedUtcTime.Format(Pattern));
    }
    _isFetching = _freshRun = false;
}

Routine TimeFetcher::Ask(std::string address) {
    if (verboseLog) Log::Info("⏳ Fetching Internet time from: ", address);
    const HttpReply reply = co_await Http::Send({.address = address, .seconds = static_cast<float>(timeoutSeconds)});
    if (reply.IsSuccess()) co_return Take(reply.body, address);
    Log::Warning("❌ Failed (", reply.status ? "ProtocolError" : "ConnectionError", ") from ", address,
                 " - Code:", reply.status, ", Error:", reply.error);
}

void TimeFetcher::Take(std::string_view answer, std::string_view source) {
    Date time;
    if (!TryParseDateTime(answer, time))
        return Log::Warning("⚠️ JSON parse failed from ", source, ": ", answer.substr(0, MostLoggedCharacters));
    Anchor(time);
    _trusted = true;
    if (verboseLog) Log::Info("✅ Internet UTC time: ", time.Format(Pattern), " (Trusted)");
    NoteNow();
    ScheduleNextDayCallbacks();
    OnTrustedEvent.Raise();
}

bool TimeFetcher::TryParseDateTime(std::string_view json, Date& parsed) {
    const Mistakes mistakes;
    const Node answer = ParseJson(json, "time");
    if (!mistakes.all.empty()) {
        Log::Warning("[TimeFetcher] Parse exception: ", mistakes.all[0]);
        return false;
    }
    long long seconds = 0;
    if (const Node* epoch = answer.Find("epoch_seconds"); epoch && ParseNumber(epoch->text, seconds) && seconds > 0) {
        parsed = Date::FromUnix(seconds);
        return true;
    }
    for (const char* key : {"dateTime", "datetime"})
        if (const Node* text = answer.Find(key); text && Date::ParseIso(text->text, parsed)) return true;
    return false;
}

void TimeFetcher::RunNewDays() {
    NoteNow();
    ScheduleNextDayCallbacks();
    OnNewDays.Raise();
}

void TimeFetcher::ScheduleNextDayCallbacks() {
    const auto wholeSeconds = static_cast<float>(std::floor(SecondsUntil(NextMidnight())));
    TimerManager::CancelInvoke(_nextPass);
    _nextPass = TimerManager::SetupInvoke(std::max(1.f, wholeSeconds), {&Scenes::Kept(), RunNewDays});
}

// Unix seconds.
static Date KeptMoment(const char* key) {
    long long seconds = 0;
    return ParseNumber(Preferences::GetText(key), seconds) ? Date::FromUnix(seconds) : Date();
}
static void KeepNow(const char* key) { Preferences::SetText(key, Text(TimeFetcher::UnixTimeSeconds())); }

void TimeFetcher::NoteNow() {
    if (SecondsUntil(KeptMoment(LatestKey)) > 0) KeepNow(SetRightKey);
    KeepNow(LatestKey);
}

Date TimeFetcher::PutRight(Date moment, double mostSecondsAhead) {
    if (SecondsUntil(moment) <= mostSecondsAhead) return moment;
    if (!_trusted) return UtcNow().Plus(mostSecondsAhead);
    if (!Preferences::Has(SetRightKey)) KeepNow(SetRightKey);  // it was another device's clock
    return KeptMoment(SetRightKey).Plus(mostSecondsAhead);
}

double TimeFetcher::TimeLeft(Date end, double wait) { return SecondsUntil(PutRight(end, wait)); }

bool TimeFetcher::HasTurned(Date last, int days) {
    const auto turns = [length = days * SecondsADay](Date date) {
        return std::floor((date - Date()) / length);  // the first of all days was a Monday
    };
    const double now = turns(UtcNow());
    return turns(last) < now || (turns(last) > now && turns(PutRight(last)) < now);
}
