#include "shop/PackageSystemManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "rewards/RewardManager.h"
#include "shop/PackageTriggerSystem.h"
#include "shop/ShopEvents.h"
#include "store/SaveStore.h"
#include "toolkit/Counters.h"
#include "toolkit/StableSort.h"

namespace {
constexpr const char* packagesSaveKey = "package_system_save_data";

// The highest score first; equals keep their order.
void SortByPriority(PackageSystemManager::Packages& packages) {
    StableSort(packages, [](const PackageRuntimeData* package) { return -int64_t{package->GetPriorityScore()}; });
}

void CutTo(PackageSystemManager::Packages& packages, int maxCount) {
    if (maxCount > 0 && maxCount < std::ssize(packages)) packages.resize(static_cast<size_t>(maxCount));
}

// Answers whether there was anything to grant.
bool GrantPackageRewards(const std::vector<RewardItemBase>& cells) {
    const RewardDicts rewards = RewardManager::GetRewardDicts(cells);
    if (rewards.IsEmpty()) return false;
    RewardManager::DistributeReward(rewards, Transaction::PlacementType::shop_package);
    RewardManager::ShowReward(rewards);
    return true;
}
}

void PackageSystemManager::Init() {
    _packageConst = ConfigManager::GetConfig<PackageConst>();
    Load();
    bool isAnyNew = false;
    for (PackageRuntimeData& package : _packages) {
        if (!package.Config.PackageTriggers.empty() || !CanActivatePackage(package, false)) continue;
        package.Activate();
        isAnyNew = true;
    }
    if (!isAnyNew) return;
    Save();
    EventDispatcher::DispatchEvent(PackageTriggeredEvent{});
}

void PackageSystemManager::Load() {
    _packages.clear();
    _retired.clear();
    if (const auto* table = ConfigManager::GetConfig<PackageConfigTable>())
        for (const PackageConfig& row : table->Rows()) _packages.push_back({row, {.Id = row.Id}});
    for (PackageSaveData& record : SaveStore::Load<std::vector<PackageSaveData>>(packagesSaveKey)) {
        if (PackageRuntimeData* package = FindToChange(record.Id)) package->Save = std::move(record);
        else _retired.push_back(std::move(record));
    }
}

void PackageSystemManager::Save() const {
    std::vector<PackageSaveData> records = _retired;
    for (const PackageRuntimeData& package : _packages) records.push_back(package.Save);
    SaveStore::Save(packagesSaveKey, records);
}

bool PackageSystemManager::IsSystemUnlocked() const {
    const LevelProgressManager* progress = LevelProgressManager::Instance();
    return _packageConst && progress && _packageConst->PackageUnlock >= 0 &&
           progress->CurrentChapterIndex >= _packageConst->PackageUnlock;
}

const PackageRuntimeData* PackageSystemManager::Find(int packageId) const {
    for (const PackageRuntimeData& package : _packages)
        if (package.Config.Id == packageId) return &package;
    return nullptr;
}

void PackageSystemManager::TryTriggerByType(PackageTriggerEnum triggerType, int param) {
    if (!IsSystemUnlocked()) return;
    Packages popups;
    for (PackageRuntimeData& package : _packages) {
        if (package.Config.PackageTriggerType != triggerType) continue;
        if (!PackageTriggerSystem::AreAllTriggersMet(package.Config, param)) continue;
        if (TryActivatePackage(package, false) && package.HasDisplayType(PackageDisplayType::Popup))
            popups.push_back(&package);
    }
    SortByPriority(popups);
    if (!popups.empty()) OnBoxesWantedEvent.Raise(popups);
}

bool PackageSystemManager::CanActivatePackage(const PackageRuntimeData& package, bool forceChain) const {
    return IsSystemUnlocked() && !package.IsActive() && !package.IsSoldOut() &&
           (forceChain || !IsInCooldown(package)) && IsAllowedByChain(package);
}

bool PackageSystemManager::IsInCooldown(const PackageRuntimeData& package) const {
    if (package.IsCooling(PackageRuntimeData::OwnCooldown)) return true;
    for (const auto& [group, hours] : package.Config.TriggerCd) {
        if (group == PackageRuntimeData::OwnCooldown) continue;
        for (const PackageRuntimeData& other : _packages)
            if (other.IsCooling(group)) return true;
    }
    return false;
}

bool PackageSystemManager::IsAllowedByChain(const PackageRuntimeData& package) const {
    if (package.Config.ChainId <= 0) return true;
    const PackageRuntimeData* predecessor = nullptr;
    for (const PackageRuntimeData& other : _packages)
        if (other.Config.NextId == package.Config.Id) predecessor = &other;
    return !predecessor || predecessor->Save.TotalPurchaseCount > 0;
}

bool PackageSystemManager::TryActivatePackage(PackageRuntimeData& package, bool forceChain) {
    if (!CanActivatePackage(package, forceChain)) return false;
    package.Activate();
    Save();
    EventDispatcher::DispatchEvent(PackageTriggeredEvent{});
    return true;
}

void PackageSystemManager::MarkPackageExpired(int packageId) {
    PackageRuntimeData* package = FindToChange(packageId);
    if (!package) return;
    package->Expire();
    Save();
    EventDispatcher::DispatchEvent(PackageExpiredOrPurchasedEvent{packageId});
}

void PackageSystemManager::ForgetPlayer() {
    for (const PackageRuntimeData* package : GetActivePackages()) MarkPackageExpired(package->Config.Id);
}

PackageSystemManager::Packages PackageSystemManager::GetActivePackages() {
    Packages active;
    for (PackageRuntimeData& package : _packages) {
        if (package.IsExpired()) package.Expire();
        if (package.IsOnOffer()) active.push_back(&package);
    }
    SortByPriority(active);
    return active;
}

PackageSystemManager::Packages PackageSystemManager::GetDisplayPackages(PackageDisplayType displayType, int maxCount) {
    Packages shown = GetActivePackages();
    std::erase_if(shown, [=](const PackageRuntimeData* package) { return !package->HasDisplayType(displayType); });
    CutTo(shown, maxCount);
    return shown;
}

PackageSystemManager::Packages PackageSystemManager::GetLoginPushPackages() {
    Packages pushed = GetDisplayPackages(PackageDisplayType::LoginPush, 0);
    std::erase_if(pushed, [](const PackageRuntimeData* package) { return package->Save.AutoPushTimes <= 0; });
    if (pushed.empty()) return {};
    CutTo(pushed, _packageConst ? _packageConst->MaxPackgeLoginPush : 0);
    for (const PackageRuntimeData* package : pushed) --FindToChange(package->Config.Id)->Save.AutoPushTimes;
    Save();
    return pushed;
}

bool PackageSystemManager::Purchase(int packageId) {
    PackageRuntimeData* package = FindToChange(packageId);
    if (!package || !package->IsOnOffer()) return false;
    const std::vector<RewardItemBase>* rewards = RewardsOf(package->Config);
    if (!rewards || !GrantPackageRewards(*rewards)) return false;
    MarkPackagePurchased(*package);
    return true;
}

void PackageSystemManager::MarkPackagePurchased(PackageRuntimeData& package) {
    PackageSaveData& record = package.Save;
    CountUp(record.CurrentPurchaseCount);
    CountUp(record.TotalPurchaseCount);
    record.LastPurchaseUnix = TimeFetcher::UnixTimeSeconds();
    const bool isSoldOut = package.IsSoldOut();
    if (isSoldOut) package.Expire();
    Save();
    if (isSoldOut) AdvanceChain(package);
    EventDispatcher::DispatchEvent(PackageExpiredOrPurchasedEvent{package.Config.Id});
}

void PackageSystemManager::AdvanceChain(const PackageRuntimeData& soldOut) {
    PackageRuntimeData* next = soldOut.Config.NextId > 0 ? FindToChange(soldOut.Config.NextId) : nullptr;
    if (!next || !TryActivatePackage(*next, true)) return;
    if (next->Config.WhetherInstantlyPop > 0) OnBoxesWantedEvent.Raise({next});
}

bool PackageSystemManager::PurchaseBundleItem(int packageId, int bundleItemId) {
    PackageRuntimeData* package = FindToChange(packageId);
    const auto* item = ConfigManager::FindRow<PackageBlundleConfigTable>(bundleItemId);
    if (!package || !package->IsOnOffer()) return false;
    if (!item || item->GroupId != package->Config.PackageTypeParam || item->IsWhole()) return false;
    if (IsBundleItemPurchased(packageId, bundleItemId) || !GrantPackageRewards(item->PackageReward)) return false;
    package->Save.BundlePurchasedIds.push_back(bundleItemId);
    Save();
    return true;
}

const std::vector<RewardItemBase>* PackageSystemManager::RewardsOf(const PackageConfig& package) {
    if (package.PackageType != PackageTypeEnum::Bundle) return &package.PackageReward;
    for (const PackageBlundleConfig* row : GetBundleGroup(package.PackageTypeParam))
        if (row->IsWhole()) return &row->PackageReward;
    return nullptr;
}

std::vector<const PackageBlundleConfig*> PackageSystemManager::GetBundleGroup(int groupId) {
    std::vector<const PackageBlundleConfig*> group;
    if (const auto* table = ConfigManager::GetConfig<PackageBlundleConfigTable>())
        for (const PackageBlundleConfig& row : table->Rows())
            if (row.GroupId == groupId) group.push_back(&row);
    return group;
}

bool PackageSystemManager::IsBundleItemPurchased(int packageId, int bundleItemId) const {
    const PackageRuntimeData* package = Find(packageId);
    return package && std::ranges::count(package->Save.BundlePurchasedIds, bundleItemId) > 0;
}
