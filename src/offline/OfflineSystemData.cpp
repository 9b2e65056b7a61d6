/*
 * Keeps the idle board's run among the preferences, one key for each value, and works out the time
 * by which the run is measured. Moments pass through LoadMoment and SaveMoment, and a start time
 * of 0 stands for no run. Now leans on the latest moment that NoteNow has stored, so callers note
 * the time whenever they change the run. The boards of the week are the exception: a remote list
 * is held in memory, and the shipped one steps in for it.
 */
#include "offline/OfflineSystemData.h"
#include "core/Singletons.h"
#include "core/TimeFetcher.h"
#include "store/Preferences.h"
#include "toolkit/Counters.h"

constexpr const char* GuideKey = "OfflineSystemGuide";
constexpr const char* StartTimeKey = "OverOfflineTime";
constexpr const char* LatestTimeKey = "OfflineLatestTime";
constexpr const char* BankedCyclesKey = "OfflineAlreadyGetRewardCycle";
constexpr const char* PendingRewardsKey = "MyDictKey";
constexpr const char* RateKey = "OfflineGetGoldPerMinute";
constexpr const char* EnteringTimesKey = "OfflineEnteringTimes";
constexpr const char* PutUnitsKey = "OfflinePutUnitInfo";
constexpr const char* GridIndexKey = "CurrentGridIndex";

namespace {
struct RemoteWeek : Singleton<RemoteWeek> {
    std::vector<OfflineGridInfo> boards;
};
}

// Unix seconds are stored as an int while they fit one, and as a text from the year 2038 on.
static long long LoadMoment(const char* key) {
    constexpr long long Year9999 = 253402300799;
    long long seconds = Preferences::GetInt(key);
    // A text that parses takes the place of the int read before it. The clamp then keeps a damaged
    // value within the dates up to the year 9999.
    ParseNumber(Preferences::GetText(key), seconds);
    return std::clamp(seconds, 0LL, Year9999);
}

static void SaveMoment(const char* key, long long seconds) {
    if (std::in_range<int>(seconds)) Preferences::SetInt(key, static_cast<int>(seconds));
    else Preferences::SetText(key, Text(seconds));
}

bool OfflineSystemData::Guide() { return Preferences::GetInt(GuideKey) == 1; }
void OfflineSystemData::SetGuide() { Preferences::SetInt(GuideKey, 1); }
void OfflineSystemData::ResetGuide() { Preferences::SetInt(GuideKey, 0); }

static long long Standstill() {
    constexpr double Longest = 8 * 60 * 60;  // further ahead the clock was simply wrong
    const double seconds = TimeFetcher::SecondsUntil(Date::FromUnix(LoadMoment(LatestTimeKey)));
    // If the latest noted moment is 10:00 and the clock is put back to 7:00, this gives 10800, and
    // Now stays at 10:00 until the clock gets there. Put back by nine hours it gives 0, and Now
    // follows the clock. Rounding up keeps a broken second from leaving Now just short of the
    // noted moment.
    return seconds > 0 && seconds <= Longest ? static_cast<long long>(std::ceil(seconds)) : 0;
}

long long OfflineSystemData::Now() { return TimeFetcher::UnixTimeSeconds() + Standstill(); }

void OfflineSystemData::NoteNow() {
    // During a standstill Now equals the stored moment, so noting it again doesn't move it back.
    if (TimeFetcher::Trusted()) SaveMoment(LatestTimeKey, Now());
}

long long OfflineSystemData::OverOfflineTime() { return LoadMoment(StartTimeKey); }

long long OfflineSystemData::SecondsRunning() {
    // While the clock stands still, the time since the start has to be taken from Now as well, or
    // the run would seem to shrink.
    if (Standstill() > 0) return Now() - OverOfflineTime();
    return static_cast<long long>(TimeFetcher::TimeSince(Date::FromUnix(OverOfflineTime())));
}

void OfflineSystemData::SetOverOfflineTime(long long seconds) { SaveMoment(StartTimeKey, seconds); }

bool OfflineSystemData::UpdateOverOfflineTime() {
    // A second start would throw away the time that has already run. The result tells the caller
    // whether a run has begun just now.
    if (OverOfflineTime() != 0) return false;
    SetOverOfflineTime(Now());
    return true;
}

// A negative count would make more cycles look unpaid than have passed.
int OfflineSystemData::AlreadyGetRewardCycle() { return std::max(Preferences::GetInt(BankedCyclesKey), 0); }
void OfflineSystemData::SetAlreadyGetRewardCycle(int cycles) { Preferences::SetInt(BankedCyclesKey, cycles); }

Dictionary<ResourceType, int> OfflineSystemData::PendingRewards() {
    const std::string json = Preferences::GetText(PendingRewardsKey);
    if (json.empty()) return {};
    // Has to stand before the parsing, whose mistakes it gathers. A single one drops the whole
    // list, so no half-read rewards are paid.
    const Mistakes mistakes;
    Dictionary<ResourceType, int> rewards;
    Reading reading;
    ReadValue(rewards, ParseJson(json, PendingRewardsKey), reading);
    return mistakes.all.empty() ? rewards : Dictionary<ResourceType, int>{};
}

void OfflineSystemData::SetPendingRewards(const Dictionary<ResourceType, int>& rewards) {
    Preferences::SetText(PendingRewardsKey, rewards.IsEmpty() ? "" : WriteJson(rewards));
}

float OfflineSystemData::GetGoldPerMinute() { return std::max(0.f, Preferences::GetFloat(RateKey)); }
void OfflineSystemData::SetGoldPerMinute(float rate) { Preferences::SetFloat(RateKey, rate); }

int OfflineSystemData::GetEnteringTimes() { return Preferences::GetInt(EnteringTimesKey); }
void OfflineSystemData::UpdateEnteringTimes() { SetCurrentEnteringTimes(SaturatedSum(GetEnteringTimes(), 1)); }
void OfflineSystemData::SetCurrentEnteringTimes(int count) { Preferences::SetInt(EnteringTimesKey, count); }

std::vector<int> OfflineSystemData::GetPutUnitInfo() {
    const std::string list = Preferences::GetText(PutUnitsKey);
    std::vector<int> indexes;
    // Parts that are no numbers are passed over, so an empty or damaged list gives fewer indexes
    // and no failure.
    for (const std::string_view part : Split(std::string_view(list), ','))
        if (int index; ParseNumber(part, index)) indexes.push_back(index);
    return indexes;
}

void OfflineSystemData::UpdatePutUnitInfo(const std::vector<int>& indexes) {
    std::string list;
    for (const int index : indexes) list += Text(list.empty() ? "" : ",", index);
    Preferences::SetText(PutUnitsKey, list);
}

int OfflineSystemData::GetTodayGridIndex() { return Date::FromUnix(Now()).WeekDay(); }

int OfflineSystemData::CurrentGridIndex() {
    // The default of -1 tells a missing index from Sunday's 0. Today's is then stored, so that
    // later calls still name the same board after midnight.
    const int index = Preferences::GetInt(GridIndexKey, -1);
    if (index >= 0 && index < static_cast<int>(OfflineGridData::Days)) return index;
    UpdateCurrentGridIndex();
    return GetTodayGridIndex();
}

void OfflineSystemData::UpdateCurrentGridIndex() { Preferences::SetInt(GridIndexKey, GetTodayGridIndex()); }

const std::vector<OfflineGridInfo>& OfflineSystemData::GridList() {
    const auto& remote = RemoteWeek::Instance().boards;
    // A short remote list is left out as a whole, since callers look a day up by its place. The
    // reference holds only until SetGridList replaces the boards.
    return remote.size() >= OfflineGridData::Days ? remote : OfflineContent::Instance().GridList;
}

void OfflineSystemData::SetGridList(std::vector<OfflineGridInfo> boards) {
    RemoteWeek::Instance().boards = std::move(boards);
}
