#pragma once

// What the battle pass and the packages tell through the EventDispatcher.

struct BattlePassRewardCollectEvent {
    int Level;
};
struct BattlePassDataUpdateEvent {};  // another season
struct BattlePassExpChangeEvent {
    int Level;
};
struct BattlePassLastBoxOpenEvent {};
struct PackageTriggeredEvent {};
struct PackageExpiredOrPurchasedEvent {
    int PackageId;
};
