#pragma once
#include "config/RewardCells.h"

// All that was in a box, side by side and as large as its room allows.
class BoxSummary : public Component {
public:
    static void Describe(Description& summary);
    void Show(const std::vector<RewardItemBase>& rewards, const std::vector<int>& newUnits = {});
    void FlyHome();  // each to its counter

private:
    Ref<class LayoutGroup> _grid;
    Template<class BoxRewardItem> _item;
    float _largestScale = 1;
    std::vector<Ref<class RewardCard>> _cards;
};
