#include "rewards/screens/chests/ChestBoxRewardPanelUI.h"
#include "rewards/ChestBoxData.h"
#include "rewards/RewardManager.h"
#include "shop/ShopInfo.h"
#include "tween/Tween.h"
#include "units/data/UnitData.h"

void ChestBoxRewardPanelUI::Describe(Description& panel) { ChestScreen::Describe(panel); }

void ChestBoxRewardPanelUI::OnWake() {
    _instance = this;
    RewardManager::OnChestBoxRewardShowEvent.Add<&ChestBoxRewardPanelUI::Show>(this);
}

void ChestBoxRewardPanelUI::Show(ChestBoxData& chestBoxData, const std::vector<ShopRewardInfo>& rewards) {
    std::vector<RewardEntry> entries;
    for (const ShopRewardInfo& cards : rewards)
        entries.push_back({cards.unitRewardData.unitData->ConfigId, cards.Amount()});
    ChestScreen::Show(chestBoxData.modelTemplate, std::move(entries));
    OnShowEvent.Raise(true);
}

void ChestBoxRewardPanelUI::OnLeave() {
    AfterReal(0.2f, [] { OnShowEvent.Raise(false); });
}
