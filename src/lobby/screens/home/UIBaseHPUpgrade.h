#pragma once
#include "config/RewardCells.h"
#include "scene/SceneObject.h"

// What the next strengthening of the wall would bring and cost. Nothing sells it yet, so no scene shows this.
class UIBaseHPUpgrade : public Component {
public:
    static void Describe(Description& readout);
    void UpdateInfo();

private:
    void OnStart() override;
    void OnResourceChange(ResourceType changed);

    Ref<class Label> _upgradeInfoText, _upgradeCostText;
    Ref<class Button> _upgradeButton;
    Ref<class Shine> _upgradeButtonShineEffect;
};
