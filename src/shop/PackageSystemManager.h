#pragma once
#include "core/Singletons.h"
#include "shop/PackageRuntimeData.h"

// Packages are offers for a limited time that come up when something happens: defeats in a row, a price that can't be
// paid, a tower's new level. This keeps them all, and decides when one may come up, when it ends, and which follows it.
// It has no timer: an end is noticed when somebody asks for a list, or by a countdown on the screen.
class PackageSystemManager : public Singleton<PackageSystemManager> {
public:
    using Packages = std::vector<const PackageRuntimeData*>;  // the most important first; good until the next Init

    void Init();
    bool IsSystemUnlocked() const;
    const PackageRuntimeData* Find(int packageId) const;

    void TryTriggerByType(PackageTriggerEnum triggerType, int param);
    // The next of a chain is forced: it doesn't wait for cooldowns.
    bool CanActivatePackage(const PackageRuntimeData& package, bool forceChain) const;
    void MarkPackageExpired(int packageId);
    void ForgetPlayer();  // his offers end; what was bought on this device stays so

    Packages GetActivePackages();
    Packages GetDisplayPackages(PackageDisplayType displayType, int maxCount);  // 0: all
    Packages GetLoginPushPackages();                                            // uses up one push of each

    // These grant and show, and answer whether it was still to be had.
    bool Purchase(int packageId);
    bool PurchaseBundleItem(int packageId, int bundleItemId);

    // A bundle's are those of its row for the whole; none when it lacks that row.
    static const std::vector<RewardItemBase>* RewardsOf(const PackageConfig& package);
    static std::vector<const PackageBlundleConfig*> GetBundleGroup(int groupId);
    bool IsBundleItemPurchased(int packageId, int bundleItemId) const;

    static inline Event<const Packages&> OnBoxesWantedEvent;  // they want to pop up, one after the other

private:
    PackageRuntimeData* FindToChange(int packageId) { return const_cast<PackageRuntimeData*>(Find(packageId)); }
    void Load();
    void Save() const;
    bool IsInCooldown(const PackageRuntimeData& package) const;
    bool IsAllowedByChain(const PackageRuntimeData& package) const;
    bool TryActivatePackage(PackageRuntimeData& package, bool forceChain);
    void MarkPackagePurchased(PackageRuntimeData& package);
    void AdvanceChain(const PackageRuntimeData& soldOut);

    const PackageConst* _packageConst = nullptr;
    std::vector<PackageRuntimeData> _packages;  // in the order of the table
    std::vector<PackageSaveData> _retired;      // records of packages that this version's table doesn't have
};
