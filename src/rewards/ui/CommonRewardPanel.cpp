#include "rewards/ui/CommonRewardPanel.h"
#include "core/EventDispatcher.h"
#include "rewards/ui/RewardCard.h"
#include "ui/Widgets.h"

void CommonRewardPanel::Describe(Description& panel) {
    panel.Required<&CommonRewardPanel::_popup, &CommonRewardPanel::rewardCardUIParent>();
    panel.Fields<&CommonRewardPanel::_showSignal>();
    panel.Operations<&CommonRewardPanel::Hide>();
}

void CommonRewardPanel::OnWake() {
    SingletonNonpersistent::OnWake();
    EventDispatcher::Of<RewardShowEvent>().Add<&CommonRewardPanel::OnShowWanted>(this);
}

void CommonRewardPanel::ShowReward(const RewardDicts& rewards) {
    IsShowing = true;
    _popup->Show();
    Emit(_showSignal);
    RewardCard::TurnUp(RewardCard::Deal(rewards, *rewardCardUIParent), 0.1f);
    OnShowEvent.Raise(true);
}

void CommonRewardPanel::Hide() {
    if (!std::exchange(IsShowing, false)) return;
    _popup->Hide();
    OnShowEvent.Raise(false);
}
