#include "rewards/screens/chests/ChestBoxRewardPanelUI.h"
#include "rewards/ChestBoxData.h"
#include "rewards/RewardManager.h"
#include "shop/ChestOffer.h"
#include "shop/PackageTriggerSystem.h"
#include "shop/screens/menu/ChestBoxShopButton.h"
#include "toolkit/studio/StudioHelper.h"
#include "units/data/UnitData.h"

void ChestBoxRewardPanelUI::Describe(Description& panel) {
    ChestScreen::Describe(panel);
    panel.Required<&ChestBoxRewardPanelUI::_chestBoxButton, &ChestBoxRewardPanelUI::_cover>();
}

void ChestBoxRewardPanelUI::OnWake() {
    _instance = this;
    RewardManager::OnChestBoxRewardShowEvent.Add<&ChestBoxRewardPanelUI::Show>(this);
    _chestBoxButton->onClick.Add<&ChestBoxRewardPanelUI::OnChestBoxButtonClick>(this);
}

void ChestBoxRewardPanelUI::Show(ChestBoxData& chestBoxData, const std::vector<ShopRewardInfo>& rewards) {
    std::vector<RewardEntry> entries;
    for (const ShopRewardInfo& cards : rewards)
        entries.push_back({cards.unitRewardData.unitData->ConfigId, cards.Amount()});
    ChestScreen::Show(chestBoxData.modelTemplate, std::move(entries));
    _cover->SetActive(false);
    OfferAnother(chestBoxData);
    OnShowEvent.Raise(true);
}

// Not the best one, which comes in two sizes.
void ChestBoxRewardPanelUI::OfferAnother(ChestBoxData& chestBoxData) {
    _chestBoxButton->Object().SetActive(!chestBoxData.SGradeSupplies());
    if (!chestBoxData.SGradeSupplies()) _chestBoxButton->Offer(chestBoxData);
}

void ChestBoxRewardPanelUI::OnChestBoxButtonClick(const ShopOrder& order) {
    if (!ChestOffer::Of(*_chestBoxButton->data).isAffordable)
        return PackageTriggerSystem::Instance().OnResourceShortage(ResourceType::Gem_Purple);
    Close();
    _cover->SetActive(true);
    AfterReal(0.8f, [this, order] {
        _cover->SetActive(false);  // whether or not it comes
        ShopManager::Instance().OnShopButtonClick(order);
    });
    StudioHelper::DesignEvent("chest_box_reward_panel",
                              {.Key1 = "chest_box_open", .Key2 = LowerCaseName(order.buttonId)});
}

void ChestBoxRewardPanelUI::OnLeave() {
    AfterReal(0.2f, [] { OnShowEvent.Raise(false); });
}
