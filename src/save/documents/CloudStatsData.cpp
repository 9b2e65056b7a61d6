#include "save/documents/CloudStatsData.h"
#include "base/Numbers.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "lobby/NewbieSevenDayManager.h"
#include "lobby/TaskManager.h"
#include "rewards/ExperienceOrbManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/StatEvents.h"
#include "shop/BattlePassManager.h"
#include "store/Preferences.h"

constexpr const char* OldLoginDaysKey = "Player_Login_Day";

void CloudStatsData::Describe(Description& stats) {
    stats.FieldNamed<&CloudStatsData::Total>("st_d_t");
    stats.FieldNamed<&CloudStatsData::LastDailyResetUtc>("st_l_d");
}

void CloudStatsData::CheckLoginDay() {
    const Date now = TimeFetcher::UtcNow();
    if (!TimeFetcher::Trusted() || (LastDailyResetUtc.IsSet() && now.Midnight() <= LastDailyResetUtc.Midnight()))
        return;
    LastDailyResetUtc = now;
    Total[StatEnum::LoginDays] =
        static_cast<float>(std::max(GetStatInt(StatEnum::LoginDays), Preferences::GetInt(OldLoginDaysKey, -1)) + 1);
    TaskManager::Instance().UpdateData(true);
    BattlePassManager::Instance().UpdateData();
    if (NewbieSevenDayManager::IsActive()) NakamaManager::GetData<CloudNewbieSevenDayData>().NewDay();
    ExperienceOrbManager::Instance().Init();
    NakamaManager::SaveNow(*this);
    Preferences::Delete(OldLoginDaysKey);
}

void CloudStatsData::AddStatInt(StatEnum stat, float value, bool save) {
    Total[stat] += value;
    if (TaskManager::IsUnlocked()) NakamaManager::GetData<CloudTaskData>().UpdateProgress(stat, value, save);
    if (NewbieSevenDayManager::IsActive())
        NakamaManager::GetData<CloudNewbieSevenDayData>().UpdateTaskProgress(stat, value, save, save);
    if (!save) return;
    Save();
    EventDispatcher::DispatchEvent(OnStatDataUpdateEvent{});
}

void CloudStatsData::SyncGameCacheData() {
    TaskManager::Instance().UpdateData(false);  // a new day's tasks count this battle
    for (const auto& [stat, value] : std::exchange(_gameCache, {})) AddStatInt(stat, value, false);
    Save();
    NakamaManager::GetData<CloudTaskData>().SaveData();
    if (NewbieSevenDayManager::IsActive()) NakamaManager::GetData<CloudNewbieSevenDayData>().SaveData();
    EventDispatcher::DispatchEvent(OnStatDataUpdateEvent{});
}

int CloudStatsData::GetStatInt(StatEnum stat) const {
    const float* total = Total.Find(stat);
    return total ? ToInt(*total) : 0;
}
