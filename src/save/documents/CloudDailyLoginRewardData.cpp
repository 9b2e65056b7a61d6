#include "save/documents/CloudDailyLoginRewardData.h"
#include "core/TimeFetcher.h"
#include "store/SaveStore.h"

void CloudDailyLoginRewardData::Describe(Description& gift) {
    gift.FieldNamed<&CloudDailyLoginRewardData::LastDailyRewardTime>("daily_r_d");
}

void CloudDailyLoginRewardData::InitFromDefaults() {
    constexpr const char* oldKey = "LAST_DAILY_REWARD_TIME_SAVE_KEY";
    const Date stored = SaveStore::Load<Date>(oldKey), now = TimeFetcher::UtcNow();
    if (SaveStore::Exists(oldKey)) SaveStore::Delete(oldKey);
    if (IsValidTime(stored)) LastDailyRewardTime = stored;
    else if (IsValidTime(now)) LastDailyRewardTime = now.Plus(-TimeFetcher::SecondsADay);
}

void CloudDailyLoginRewardData::SaveData() {
    const Date now = TimeFetcher::UtcNow();
    if (!IsValidTime(now)) return Log::Error("CloudDailyLoginRewardData: Invalid time, abort save!");
    LastDailyRewardTime = now;
    Save();
}
