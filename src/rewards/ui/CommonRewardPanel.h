#pragma once
#include "rewards/RewardEvents.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

// Shows what the player has just been given. A second reward takes the place of the first.
class CommonRewardPanel : public SingletonNonpersistent<CommonRewardPanel> {
public:
    static void Describe(Description& panel);
    void ShowReward(const RewardDicts& rewards);
    void Hide();

    bool IsShowing = false;
    Event<bool> OnShowEvent;

private:
    void OnWake() override;
    void OnShowWanted(const RewardShowEvent& wanted) { ShowReward(wanted.rewards); }

    Ref<class Popup> _popup;
    Ref<SceneObject> rewardCardUIParent;
    Ref<Signal> _showSignal;
};
