#include "shop/PackageRuntimeData.h"
#include "base/Numbers.h"
#include "core/TimeFetcher.h"

void PackageSaveData::Describe(Description& record) {
    record.Fields<&PackageSaveData::Id, &PackageSaveData::LastTriggerUnix, &PackageSaveData::ActivateUnix,
                  &PackageSaveData::ExpireUnix, &PackageSaveData::CurrentPurchaseCount,
                  &PackageSaveData::TotalPurchaseCount, &PackageSaveData::LastPurchaseUnix,
                  &PackageSaveData::AutoPushTimes, &PackageSaveData::BundlePurchasedIds>();
}

double PackageRuntimeData::SecondsLeft() const {
    return TimeFetcher::TimeLeft(Date::FromUnix(Save.ExpireUnix), Config.LifeTime * SecondsPerHour);
}

double PackageRuntimeData::HoursSinceTrigger() const {
    return TimeFetcher::TimeSince(Date::FromUnix(Save.LastTriggerUnix)) / SecondsPerHour;
}

bool PackageRuntimeData::IsExpired() const { return Save.ExpireUnix < 0 || (HasEnd() && SecondsLeft() <= 0); }

bool PackageRuntimeData::IsActive() const { return !IsExpired() && (HasEnd() || Save.ActivateUnix > 0); }

bool PackageRuntimeData::IsSoldOut() const {
    const bool isLimited =
        Config.LimitType == PackageLimitType::Session || Config.LimitType == PackageLimitType::Permanent;
    return isLimited && Config.LimitCount > 0 && LimitedPurchaseCount() >= Config.LimitCount;
}

int PackageRuntimeData::LimitedPurchaseCount() const {
    return Config.LimitType == PackageLimitType::Session ? Save.CurrentPurchaseCount : Save.TotalPurchaseCount;
}

bool PackageRuntimeData::HasDisplayType(PackageDisplayType type) const {
    return std::ranges::count(Config.DisplayType, type) > 0;
}

int PackageRuntimeData::GetPriorityScore() const {
    if (Config.TimeDecay < 1 || Save.LastTriggerUnix < 1) return Config.Priority;
    return ToInt(Config.Priority - Config.TimeDecay * std::floor(HoursSinceTrigger()));
}

bool PackageRuntimeData::IsCooling(int group) const {
    const int* hours = Config.TriggerCd.Find(group);
    return hours && *hours > 0 && Save.LastTriggerUnix > 0 && HoursSinceTrigger() < *hours;
}

void PackageRuntimeData::Activate() {
    Save.LastTriggerUnix = Save.ActivateUnix = TimeFetcher::UnixTimeSeconds();
    Save.AutoPushTimes = HasDisplayType(PackageDisplayType::LoginPush) ? Config.DisplayParam2 : 0;
    Save.CurrentPurchaseCount = 0;
    Save.BundlePurchasedIds.clear();
    Save.ExpireUnix =
        Config.LifeTime >= 1 ? Save.ActivateUnix + static_cast<int64_t>(Config.LifeTime * SecondsPerHour) : 0;
}

void PackageRuntimeData::Expire() {
    Save.AutoPushTimes = 0;
    Save.CurrentPurchaseCount = 0;
    Save.ActivateUnix = 0;
    Save.ExpireUnix = -1;
    Save.BundlePurchasedIds.clear();
}
