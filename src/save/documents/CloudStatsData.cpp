#include "save/documents/CloudStatsData.h"
#include "base/Numbers.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "lobby/NewbieSevenDayManager.h"
#include "lobby/TaskManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/StatEvents.h"
#include "store/DataFolder.h"
#include "store/Preferences.h"

constexpr const char* OldLoginDaysKey = "Player_Login_Day";
constexpr const char* ReadableStatsFile = "CloudStats_Total.json";

void CloudStatsData::Describe(Description& stats) {
    stats.FieldNamed<&CloudStatsData::Total>("st_d_t");
    stats.FieldNamed<&CloudStatsData::LastDailyResetUtc>("st_l_d");
}

void CloudStatsData::BringIntoRange() {
    for (auto& [stat, total] : Total)
        if (!std::isfinite(total) || total < 0) total = 0;
}

int CloudStatsData::LoadLocalData() { return Preferences::TakeInt(OldLoginDaysKey, -1); }

void CloudStatsData::CheckLoginDay() {
    if (!TimeFetcher::Trusted() || !TimeFetcher::IsNewDay(LastDailyResetUtc)) return;
    LastDailyResetUtc = TimeFetcher::UtcNow();
    Total[StatEnum::LoginDays] = static_cast<float>(std::max(GetStatInt(StatEnum::LoginDays), LoadLocalData())) + 1;
    EventDispatcher::DispatchEvent(OnNewDayEvent{});
    NakamaManager::SaveNow(*this);
}

void CloudStatsData::AddStatInt(StatEnum stat, float value, bool save) {
    Total[stat] += value;
    EventDispatcher::DispatchEvent(OnStatCountEvent{stat, value});
    if (TaskManager::IsUnlocked()) NakamaManager::GetData<CloudTaskData>().UpdateProgress(stat, value, save);
    if (NewbieSevenDayManager::IsActive())
        NakamaManager::GetData<CloudNewbieSevenDayData>().UpdateTaskProgress(stat, value, save, save);
    if (!save) return;
    Save();
    EventDispatcher::DispatchEvent(OnStatDataUpdateEvent{});
}

void CloudStatsData::SyncGameCacheData() {
    TaskManager::Instance().UpdateData(false);  // a new day's tasks count this battle
    for (const auto& [stat, value] : std::exchange(_gameCache.Counts, {})) AddStatInt(stat, value, false);
    Save();
    NakamaManager::GetData<CloudTaskData>().SaveData();
    if (NewbieSevenDayManager::IsActive()) NakamaManager::GetData<CloudNewbieSevenDayData>().SaveData();
    EventDispatcher::DispatchEvent(OnStatDataUpdateEvent{});
}

int CloudStatsData::GetStatInt(StatEnum stat) const {
    const float* total = Total.Find(stat);
    return total ? ToInt(*total) : 0;
}

int CloudStatsData::CompareTo(const ServerBaseData* other) const {
    const auto sumOf = [](const CloudStatsData& data) {
        double sum = 0;
        for (const auto& [stat, total] : data.Total) sum += total;
        return sum;
    };
    const auto* stats = dynamic_cast<const CloudStatsData*>(other);
    const double ours = sumOf(*this), theirs = stats ? sumOf(*stats) : 0;
    return ours > theirs ? 1 : ours < theirs ? -1 : 0;
}

int CloudStatsData::GetTotalLoginDay() const {
    return Total.Has(StatEnum::LoginDays) ? GetStatInt(StatEnum::LoginDays) : 1;
}

void CloudStatsData::WriteStatsToLocalFile() const {
    DataFolder::Save(ReadableStatsFile, WriteJson(Total, JsonForm::Indented));
    Log::Info("[CloudStatsData] 本地统计文件写入完成：\n", DataFolder::PathOf(ReadableStatsFile));
}
