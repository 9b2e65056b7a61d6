#pragma once
#include "config/RewardCells.h"
#include "toolkit/Singletons.h"
#include "ui/Touch.h"

class Rectangle;

// A bubble over something that was pressed: the rewards that wait in it, or a line of text. Any touch closes it, and
// does nothing else.
class RewardsPreview : public SingletonNonpersistent<RewardsPreview>, public Touchable {
public:
    static void Describe(Description& preview);
    void SetupRewardsPreview(const std::vector<RewardItemBase>& rewardItems, const SceneObject& showPosition);
    // The value takes the place of "{0}" or "@" in the text.
    void SetTextInfo(std::string_view infoKey, const std::string& formatValue, const SceneObject* showPosition);
    void Hide();
    void OnPress(Vector) override { Hide(); }

private:
    void Show(Rectangle& bubble, const SceneObject* showPosition);

    Ref<class Popup> _popup;
    Ref<Rectangle> rewardRoot, textRoot;
    Ref<SceneObject> rewardItemParent, _tip;
    Ref<class Label> infoText;
};
