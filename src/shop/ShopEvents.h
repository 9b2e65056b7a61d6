#pragma once

// What the battle pass and the packages tell through the EventDispatcher.

struct BattlePassRewardCollectEvent {
    int Level;  // whose reward it was
};
struct BattlePassDataUpdateEvent {};  // another season
struct BattlePassExpChangeEvent {
    int Level;
};
struct BattlePassBuyProductEvent {  // a track was unlocked
    int Level;
};
struct BattlePassLastBoxOpenEvent {};
struct PackageTriggeredEvent {};
struct PackageExpiredOrPurchasedEvent {
    int PackageId;
};
