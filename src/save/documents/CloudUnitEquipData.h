#pragma once
#include "save/backend/ServerBaseData.h"

// The deck: the configuration ids of the units that the player takes into battle, in slot order.
class CloudUnitEquipData : public ServerBaseData {
public:
    static void Describe(Description& deck);
    void UpdateLocalData();                            // takes over what an older version of the game kept elsewhere
    const std::vector<int>& GetEauipedUnitDataList();  // an empty one is filled with the units that everybody has
    void SaveEquipList(std::vector<int> equipList);

    std::vector<int> CloudUnitDataConfigList;

private:
    void BringIntoRange() override;
    void AddOnce(int configId);
};
