#pragma once
#include "config/RewardCells.h"
#include "toolkit/Singletons.h"
#include "toolkit/studio/Transaction.h"

// The balances as the player's progress keeps them. Every change is told, but neither counted nor reported.
struct ResourceDatabase {
    static void ChangeResourceAmount(ResourceType resourceType, int amount);
    static void DeductResourceAmount(ResourceType resourceType, int amount);
    static int GetResourceAmount(ResourceType resourceType);
};

// The way to everything the player owns of each currency: it keeps the statistics and tells analytics where a change
// came from.
class ResourceManager : public SingletonNonpersistent<ResourceManager> {
public:
    static void AddResource(ResourceType resourceType, int amount, Transaction::PlacementType placement);
    // Answers whether it was paid: nothing changes when it isn't there.
    static bool SubtractResource(ResourceType resourceType, int amount, Transaction::PlacementType placement);
    static int GetRemainingAmount(ResourceType resourceType);
    static class Sprite* GetItemIcon(ResourceType resourceType) { return RewardItemBase{resourceType}.GetSprite(); }
    static std::string GetItemName(ResourceType resourceType);

    // Running totals on this device: each adds to its own and answers the sum.
    static int GetAllAdd(int amount);
    static int GetAllReduce(int amount);

    static inline Event<ResourceType> OnResourceChangeEvent;
};
