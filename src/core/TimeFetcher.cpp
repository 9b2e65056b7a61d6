#include "core/TimeFetcher.h"
#include "base/Log.h"
#include "net/Http.h"
#include "scene/Scenes.h"
#include "scene/World.h"
#include <algorithm>

constexpr const char* Pattern = "yyyy-MM-dd HH:mm:ss";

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
    for (size_t i = 0; i < TimeApiUrls.size() && !_trusted; ++i) co_await Ask(TimeApiUrls[i]);
    if (TimeApiUrls.empty() && StandIn) Take(StandIn(), "the device");
    if (!_trusted) {
        Anchor(LocalUtcNow());
        Log::Warning("⚠️ All time sources failed, fallback to local UTC: ", _syncedUtcTime.Format(Pattern));
    }
    _isFetching = _freshRun = false;
}

Routine TimeFetcher::Ask(std::string address) {
    if (!address.starts_with("https://")) co_return Log::Warning("❌ '", address, "' is no HTTPS address");
    if (verboseLog) Log::Info("⏳ Fetching Internet time from: ", address);
    const HttpReply reply = co_await Http::Send({.address = address, .seconds = static_cast<float>(timeoutSeconds)});
    if (reply.IsSuccess()) co_return Take(reply.body, address);
    Log::Warning("❌ Failed (", reply.status ? "ProtocolError" : "ConnectionError", ") from ", address,
                 " - Code:", reply.status, ", Error:", reply.error);
}

void TimeFetcher::Take(std::string_view answer, std::string_view source) {
    Date time;
    if (!TryParseDateTime(answer, time)) return Log::Warning("⚠️ JSON parse failed from ", source, ": ", answer);
    Anchor(time);
    _trusted = true;
    if (verboseLog) Log::Info("✅ Internet UTC time: ", time.Format(Pattern), " (Trusted)");
    RunNewDays();  // the day may have begun while nobody could say so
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
        parsed = Date::FromUnix(static_cast<double>(seconds));
        return true;
    }
    for (const char* key : {"dateTime", "datetime"})
        if (const Node* text = answer.Find(key); text && Date::ParseIso(text->text, parsed)) return true;
    return false;
}

void TimeFetcher::RunNewDays() {
    ScheduleNextDayCallbacks();
    OnNewDays.Raise();
}

void TimeFetcher::ScheduleNextDayCallbacks() {
    const Date now = UtcNow();
    const double left = now.Midnight().Plus(SecondsADay) - now;
    TimerManager::CancelInvoke(_nextPass);
    _nextPass =
        TimerManager::SetupInvoke(std::max(1.f, static_cast<float>(std::floor(left))), {&Scenes::Kept(), RunNewDays});
}
