#pragma once
#include "rewards/ui/UiResourceInfo.h"

// How much of a run's damage one unit of the deck has done.
class UITowerDamageCard : public UiResourceInfo {
public:
    static void Describe(Description& card);
    void SetFill(float share);
    void SetLevel(int level);
    void SetDamage(std::string tower, float damage);

private:
    Ref<class Bar> FillImage;
    Ref<Label> LevelText;  // may be missing
    Ref<Label> _towerText, _damageText;
};
