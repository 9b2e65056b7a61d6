#pragma once
#include "base/Ref.h"
#include "rewards/RewardDicts.h"
#include "toolkit/studio/Transaction.h"

class SceneObject;

// What currencies, rewards, orbs and chests tell through the EventDispatcher.

// A currency was earned or spent; its balance is the new one already.
struct ResourceBookedEvent {
    ResourceType type;
    int amount;
    bool isEarned;
    Transaction::PlacementType placement;
};

// What was granted wants to be seen: flying to its counter, in a popup, or coming out of a box.
struct RewardFlightEvent {
    RewardItemBase reward;  // cards fly as one card with their number on it, currencies as so many icons
    Ref<SceneObject> from;
    float delay = 0;  // real seconds, of cards
};
struct RewardShowEvent {
    RewardDicts rewards;
};
struct BoxRewardShowEvent {
    int boxId;
    RewardDicts rewards;
};

// Cards out of the chest with the guaranteed draw, which the player has already.
struct ChestPityCardsEvent {
    Dictionary<int, int> units;  // cards by configuration id
    std::vector<int> newUnits;   // those that they unlocked
};
struct ChestPityOpenEvent {};  // one draw or several

struct ExpOrbSpawnEvent {
    int SpawnCount;
    Ref<SceneObject> EnemyEntityTransfrom;  // of the enemy that drops them
};
struct ExpOrbExpAddEvent {};
struct ExpOrbBoxOpenEvent {};
struct ExpOrbDailyRefreshEvent {};
