#include "lobby/DailyLoginGift.h"
#include "config/MasterConfig.h"
#include "core/TimeFetcher.h"
#include "rewards/ResourceManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudDailyLoginRewardData.h"
#include "save/documents/CloudStatsData.h"

bool DailyLoginGift::IsOffered() { return !MasterConfig::Instance().GiveGemOnFail; }

bool DailyLoginGift::HasBegun() { return NakamaManager::GetData<CloudStatsData>().GetTotalLoginDay() >= 2; }

double DailyLoginGift::SecondsLeft() {
    const Date last = NakamaManager::GetData<CloudDailyLoginRewardData>().LastDailyRewardTime;
    const double left = TimeFetcher::SecondsADay - TimeFetcher::TimeSince(last);
    return HasBegun() ? left : std::max(left, TimeFetcher::SecondsUntil(TimeFetcher::NextMidnight()));
}

bool DailyLoginGift::IsReady() {
    return IsOffered() && CloudDailyLoginRewardData::IsValidTime(TimeFetcher::UtcNow()) && SecondsLeft() <= 0;
}

bool DailyLoginGift::Claim(int gems) {
    if (!IsReady()) return false;
    NakamaManager::GetData<CloudDailyLoginRewardData>().SaveData();
    ResourceManager::AddResource(ResourceType::Gem_Purple, gems, Transaction::PlacementType::daily_login);
    return true;
}
