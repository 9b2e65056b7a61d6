#include "shop/PackageRuntimeData.h"
#include "base/Numbers.h"
#include <algorithm>

void PackageSaveData::Describe(Description& record) {
    record.Fields<&PackageSaveData::Id, &PackageSaveData::LastTriggerUnix, &PackageSaveData::ActivateUnix,
                  &PackageSaveData::ExpireUnix, &PackageSaveData::CurrentPurchaseCount,
                  &PackageSaveData::TotalPurchaseCount, &PackageSaveData::LastPurchaseUnix,
                  &PackageSaveData::AutoPushTimes, &PackageSaveData::BundlePurchasedIds>();
}

bool PackageRuntimeData::IsExpired(int64_t now) const {
    return Save.ExpireUnix < 0 || (Save.ExpireUnix != 0 && now >= Save.ExpireUnix);
}

bool PackageRuntimeData::IsActive(int64_t now) const {
    return !IsExpired(now) && (Save.ExpireUnix != 0 || Save.ActivateUnix > 0);
}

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

int PackageRuntimeData::GetPriorityScore(int64_t now) const {
    if (Config.TimeDecay < 1 || Save.LastTriggerUnix < 1) return Config.Priority;
    const int64_t hours = (now - Save.LastTriggerUnix) / SecondsPerHour;
    return ToInt(Config.Priority - Config.TimeDecay * static_cast<double>(hours));
}

bool PackageRuntimeData::IsCooling(int group, int64_t now) const {
    const int* hours = Config.TriggerCd.Find(group);
    return hours && *hours > 0 && Save.LastTriggerUnix > 0 && now - Save.LastTriggerUnix < *hours * SecondsPerHour;
}

void PackageRuntimeData::Activate(int64_t now) {
    Save.LastTriggerUnix = now;
    Save.ActivateUnix = now;
    Save.AutoPushTimes = HasDisplayType(PackageDisplayType::LoginPush) ? Config.DisplayParam2 : 0;
    Save.CurrentPurchaseCount = 0;
    Save.BundlePurchasedIds.clear();
    Save.ExpireUnix = Config.LifeTime >= 1 ? now + Config.LifeTime * SecondsPerHour : 0;
}

void PackageRuntimeData::Expire() {
    Save.AutoPushTimes = 0;
    Save.CurrentPurchaseCount = 0;
    Save.ActivateUnix = 0;
    Save.ExpireUnix = -1;
    Save.BundlePurchasedIds.clear();
}
