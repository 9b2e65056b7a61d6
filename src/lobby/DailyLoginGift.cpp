#include "lobby/DailyLoginGift.h"
#include "config/MasterConfig.h"
#include "core/TimeFetcher.h"
#include "rewards/ResourceManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudDailyLoginRewardData.h"
#include "save/documents/CloudStatsData.h"

bool DailyLoginGift::IsOffered() { return !MasterConfig::Instance().GiveGemOnFail; }

Date DailyLoginGift::NextTime() {
    const Date next =
        NakamaManager::GetData<CloudDailyLoginRewardData>().LastDailyRewardTime.Plus(TimeFetcher::SecondsADay);
    if (NakamaManager::GetData<CloudStatsData>().GetTotalLoginDay() >= 2) return next;
    const Date secondDay = TimeFetcher::UtcNow().Midnight().Plus(TimeFetcher::SecondsADay);
    return std::max(next, secondDay);
}

bool DailyLoginGift::IsReady() {
    const Date now = TimeFetcher::UtcNow();
    return IsOffered() && CloudDailyLoginRewardData::IsValidTime(now) && now >= NextTime();
}

bool DailyLoginGift::Claim(int gems) {
    if (!IsReady()) return false;
    NakamaManager::GetData<CloudDailyLoginRewardData>().SaveData();
    ResourceManager::AddResource(ResourceType::Gem_Purple, gems, Transaction::PlacementType::daily_login);
    return true;
}
