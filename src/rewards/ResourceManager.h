#pragma once
#include "base/Event.h"
#include "config/RewardCells.h"
#include "toolkit/Singletons.h"
#include "toolkit/studio/Transaction.h"

// What the player owns of each currency. It is forgotten when the game closes, yet.
class ResourceManager : public SingletonNonpersistent<ResourceManager> {
public:
    void AddResource(ResourceType resourceType, int amount, [[maybe_unused]] Transaction::PlacementType placement) {
        if (resourceType != ResourceType::None && resourceType != ResourceType::Dummy_Card) Change(resourceType, amount);
    }
    void SubtractResource(ResourceType resourceType, int amount, [[maybe_unused]] Transaction::PlacementType placement) {
        if (GetRemainingAmount(resourceType) >= amount) Change(resourceType, -amount);
    }
    int GetRemainingAmount(ResourceType resourceType) const {
        const auto found = _amounts.find(resourceType);
        return found == _amounts.end() ? 0 : found->second;
    }
    static class Sprite* GetItemIcon(ResourceType resourceType) { return RewardItemBase{resourceType}.GetSprite(); }

    static inline Event<ResourceType> OnResourceChangeEvent;

private:
    void Change(ResourceType resourceType, int by) {
        _amounts[resourceType] += by;
        OnResourceChangeEvent.Raise(resourceType);
    }
    std::map<ResourceType, int> _amounts;
};
