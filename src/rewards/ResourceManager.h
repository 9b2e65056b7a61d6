#pragma once
#include "base/Event.h"
#include "config/RewardCells.h"
#include "toolkit/Singletons.h"
#include "toolkit/studio/Transaction.h"

// The way to everything the player owns of each currency.
class ResourceManager : public SingletonNonpersistent<ResourceManager> {
public:
    void AddResource(ResourceType resourceType, int amount, Transaction::PlacementType placement);
    // Nothing when it isn't there.
    void SubtractResource(ResourceType resourceType, int amount, Transaction::PlacementType placement);
    static int GetRemainingAmount(ResourceType resourceType);
    static class Sprite* GetItemIcon(ResourceType resourceType) { return RewardItemBase{resourceType}.GetSprite(); }

    static inline Event<ResourceType> OnResourceChangeEvent;
};
