#pragma once
#include "toolkit/Callback.h"
#include "toolkit/Singletons.h"

class Label;

// One unit whose level was converted: its levels, and its damage at both.
class UnitLevelChangeItem : public Component {
public:
    static void Describe(Description& row);
    void Setup(int unitId, const struct UnitLevelChangeRecord& record);
    static float GetUnitPower(int unitConfigId, int level);  // -1 for one that has no strength

private:
    Ref<class RewardCard> _card;
    Ref<Label> unitName, oldLevel, newLevel, oldPower, newPower;
};

// Tells a player of an older version how the levels of his units were converted, and gives him gems for it.
class UnitLevelChangePanel : public SingletonNonpersistent<UnitLevelChangePanel> {
public:
    static void Describe(Description& panel);
    void Show(Callback<> callback);  // grants the gems
    void Hide();                     // they fly to their counter

    int GemValue = 0;

private:
    Ref<class Popup> _popup;
    Ref<class Rows> spawnPoint;
    Ref<Label> GemText, previousIndex, currentIndex;
    Callback<> _callback;
};
