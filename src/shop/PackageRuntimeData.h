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
    static constexpr double SecondsPerHour = 3600;
    static constexpr int OwnCooldown = 0;  // the cooldown group of each package by itself

    bool HasEnd() const { return Save.ExpireUnix > 0; }
    double SecondsLeft() const;
    bool IsExpired() const;
    bool IsActive() const;
    bool IsSoldOut() const;
    bool IsOnOffer() const { return IsActive() && !IsSoldOut(); }
    int LimitedPurchaseCount() const;  // those that count against its limit
    bool HasDisplayType(PackageDisplayType type) const;
    int GetPriorityScore() const;  // falls with each whole hour since its activation
    // Its last activation still holds up the packages of that cooldown group.
    bool IsCooling(int group) const;

    void Activate();
    void Expire();

    const PackageConfig& Config;
    PackageSaveData Save;

private:
    double HoursSinceTrigger() const;
};
