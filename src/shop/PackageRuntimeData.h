#pragma once
#include "config/tables/ShopTables.h"

// What the device keeps of one package. Times are Unix seconds.
struct PackageSaveData {
    static void Describe(Description& record);

    int Id = 0;
    int64_t LastTriggerUnix = 0;   // of its last activation; 0: never
    int64_t ActivateUnix = 0;      // 0 while it isn't active
    int64_t ExpireUnix = 0;        // 0: no end; -1: it is over
    int CurrentPurchaseCount = 0;  // since it was activated
    int TotalPurchaseCount = 0;
    int64_t LastPurchaseUnix = 0;
    int AutoPushTimes = 0;  // how often it will still pop up when the lobby opens
    std::vector<int> BundlePurchasedIds;
};

// One package: its row of the table, and what has happened to it.
struct PackageRuntimeData {
    static constexpr int64_t SecondsPerHour = 3600;
    static constexpr int OwnCooldown = 0;  // the cooldown group of each package by itself

    bool IsExpired(int64_t now) const;
    bool IsActive(int64_t now) const;
    bool IsSoldOut() const;
    bool IsOnOffer(int64_t now) const { return IsActive(now) && !IsSoldOut(); }
    int LimitedPurchaseCount() const;  // those that count against its limit
    bool HasDisplayType(PackageDisplayType type) const;
    int GetPriorityScore(int64_t now) const;  // falls with each whole hour since its activation
    // Its last activation still holds up the packages of that cooldown group.
    bool IsCooling(int group, int64_t now) const;

    void Activate(int64_t now);
    void Expire();

    const PackageConfig& Config;
    PackageSaveData Save;
};
