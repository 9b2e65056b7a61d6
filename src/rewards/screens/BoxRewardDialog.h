#pragma once
#include "rewards/RewardEvents.h"
#include "toolkit/Signal.h"
#include "toolkit/Singletons.h"

// A box that the player has been given bursts open, and all that was in it turns up at once.
class BoxRewardDialog : public SingletonNonpersistent<BoxRewardDialog> {
public:
    static void Describe(Description& dialog);
    void ShowRewards(int boxId, const RewardDicts& rewards);
    void Hide();  // not before the cards are out

private:
    void OnWake() override;
    void OnShowWanted(const BoxRewardShowEvent& wanted) { ShowRewards(wanted.boxId, wanted.rewards); }
    void ShowCards();

    Ref<class Popup> _popup;
    Ref<class ChestBoxStore> boxAnimation;
    Ref<class Label> _titleText;
    Ref<SceneObject> rewardCardHolder, closeBtn;
    Ref<Signal> chestOpenAudio;
    std::vector<Ref<class RewardCard>> _rewards;
    bool _canClose = false;
};
