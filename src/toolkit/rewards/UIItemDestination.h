#pragma once
#include "toolkit/rewards/UIItemSpawner.h"

// Where rewards of one kind fly to: a counter, or the tab that leads to them. Of several, the one that came on screen
// last counts. Every counter of a currency is one by itself.
class UIItemDestination : public Component {
public:
    static void Describe(Description& destination);
    static UIItemDestination* GetDestination(SpawnItemType type) { return Find(type, false); }
    static UIItemDestination* GetSpawnData(SpawnItemType type) { return Find(type, true); }
    void Pop();  // something has arrived

    SpawnItemType type = SpawnItemType::None;
    bool isSpawnTarget = false;  // instead, flights of its kind that name no start begin here
    Ref<SceneObject> expRoot;    // is only shown while experience flies

private:
    static UIItemDestination* Find(SpawnItemType type, bool isSpawnTarget);
    void OnEnable() override;
};
