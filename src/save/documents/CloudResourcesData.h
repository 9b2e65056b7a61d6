#pragma once
#include "base/Dictionary.h"
#include "save/backend/ServerBaseData.h"

// What the player owns of each currency and countable item, by their rows in ItemConfig.
class CloudResourcesData : public ServerBaseData {
public:
    static void Describe(Description& resources);
    void UpdateLocalData();  // adds new items, and what an older version of the game kept elsewhere
    void ChangeResourceAmount(int itemId, int amount);
    int GetResourceAmount(int itemId) const;

    Dictionary<int, int> ResourcesData;

private:
    void BringIntoRange() override;
};
