#pragma once
#include "rewards/ui/UiResourceInfo.h"

// How much of a run's damage one unit of the deck has done.
class UITowerDamageCard : public UiResourceInfo {
public:
    static void Describe(Description& card);
    void SetFill(float share);
    void SetLevel(int level);

private:
    Ref<class Bar> FillImage;
    Ref<Label> LevelText;  // may be missing
};
