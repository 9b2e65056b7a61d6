#include "shop/screens/pass/BattlePassBoxes.h"
#include "config/tables/ShopTables.h"
#include "core/EventDispatcher.h"
#include "render/Sprite.h"
#include "rewards/ui/BoxRewardInfoShow.h"
#include "shop/BattlePassManager.h"
#include "shop/ShopEvents.h"
#include "shop/ui/PriceButton.h"
#include "shop/ui/RewardRows.h"
#include "toolkit/Counters.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

// Some of the pass's text keys end in a zero-width space, here and in the table.

void BattlePassBuyLevelBox::Describe(Description& box) {
    box.Required<&BattlePassBuyLevelBox::_popup, &BattlePassBuyLevelBox::_descText, &BattlePassBuyLevelBox::_levelText,
                 &BattlePassBuyLevelBox::_levelButton>();
    box.Operations<&BattlePassBuyLevelBox::OnClickLevelUp>();
}

// The level that it offers goes with its season.
void BattlePassBuyLevelBox::OnWake() {
    SingletonNonpersistent::OnWake();
    EventDispatcher::Of<BattlePassDataUpdateEvent>().Add<&BattlePassBuyLevelBox::Hide>(this);
}

void BattlePassBuyLevelBox::Show() {
    const BattlePassManager& pass = BattlePassManager::Instance();
    _popup->Show();
    _levelText->text = Text(pass.GetBattlePassInfo().level + 1);
    _descText->text = Translated("BattlePass.ConfirmDes", {pass.GetLevelCost()});
    _levelButton->ShowPrice(ResourceType::Gem_Purple, pass.GetLevelCost());
}

void BattlePassBuyLevelBox::OnClickLevelUp() {
    if (BattlePassManager::Instance().BuyLevel()) Hide();
}

void BattlePassBuyLevelBox::Hide() { _popup->Hide(); }

void BattlePassRewardInfoBox::Describe(Description& box) {
    box.Required<&BattlePassRewardInfoBox::_popup, &BattlePassRewardInfoBox::_contents,
                 &BattlePassRewardInfoBox::_buyRoot>();
    box.Operations<&BattlePassRewardInfoBox::ClickBuyBtn>();
}

void BattlePassRewardInfoBox::Show(PassTrack state, int boxId) {
    _state = state;
    _popup->Show();
    _contents->Show(boxId);
    _buyRoot->SetActive(!BattlePassManager::Instance().IsPurchased(state));
}

void BattlePassRewardInfoBox::ClickBuyBtn() {
    BattlePassBuyBox::Instance()->Show(_state);
    _popup->Hide();
}

static void AddToSums(std::vector<RewardItemBase>& sums, const RewardItemBase& reward) {
    for (RewardItemBase& sum : sums)
        if (sum.ResourceType == reward.ResourceType && sum.Id == reward.Id) return CountUp(sum.Amount, reward.Amount);
    sums.push_back(reward);
}

// Currencies, then boxes, then commanders' cards, each summed up over the season. Units' cards are left out.
static std::vector<RewardItemBase> RewardDictsWithBox(PassTrack track) {
    std::vector<RewardItemBase> currencies, boxes, commanders;
    for (const BattlePassLevelConfig* level : BattlePassManager::Instance().GetBattlePassLevelConfigs()) {
        const RewardItemBase& reward = BattlePassManager::RewardOf(*level, track);
        switch (reward.ResourceType) {
        case ResourceType::Coin_Gold:
        case ResourceType::Gem_Purple:
        case ResourceType::Key_Small:
        case ResourceType::Key_Large: AddToSums(currencies, {reward.ResourceType, -1, reward.Amount}); break;
        case ResourceType::Box_Reward: AddToSums(boxes, {reward.ResourceType, reward.Id, 1}); break;
        case ResourceType::Commander_Card: AddToSums(commanders, reward); break;
        default: break;
        }
    }
    std::vector<RewardItemBase> all = std::move(currencies);
    all.insert(all.end(), boxes.begin(), boxes.end());
    all.insert(all.end(), commanders.begin(), commanders.end());
    return all;
}

void BattlePassBuyBox::Describe(Description& box) {
    box.Required<&BattlePassBuyBox::_popup, &BattlePassBuyBox::_titleText, &BattlePassBuyBox::_productDescText,
                 &BattlePassBuyBox::_boxBg, &BattlePassBuyBox::_rewardCards>();
    box.Fields<&BattlePassBuyBox::_boxBgSprites, &BattlePassBuyBox::_unlockAudio>();
    box.Operations<&BattlePassBuyBox::ClickBuyBtn>();
}

void BattlePassBuyBox::Show(PassTrack state) {
    const bool isAdvance = state == PassTrack::Advance;
    _state = state;
    _popup->Show();
    _boxBg->sprite = _boxBgSprites.at(isAdvance ? 0 : 1);
    _titleText->text = isAdvance ? Translated("BattlePass.Paid1.Name") : Translated("BattlePass.Paid2.Name");
    _productDescText->text = isAdvance ? Translated("BattlePass.Paid1.Des") : Translated("BattlePass.Paid2.Des");
    ShowRewardCards(*_rewardCards, RewardDictsWithBox(state));
}

void BattlePassBuyBox::ClickBuyBtn() {
    BattlePassManager::Instance().SetPurchased(_state);
    Emit(_unlockAudio);
    _popup->Hide();
}
