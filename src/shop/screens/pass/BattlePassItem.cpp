#include "shop/screens/pass/BattlePassItem.h"
#include "animation/Animator.h"
#include "config/ConfigManager.h"
#include "config/tables/ShopTables.h"
#include "render/Sprite.h"
#include "rewards/ui/RewardCard.h"
#include "shop/BattlePassManager.h"
#include "shop/screens/pass/BattlePassBoxes.h"
#include "shop/ui/PriceButton.h"
#include "shop/ui/TrackStep.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void BattlePassItem::Slot::Describe(Description& slot) { slot.Fields<&Slot::card, &Slot::button, &Slot::alert>(); }

void BattlePassItem::Describe(Description& item) {
    item.Required<&BattlePassItem::_step, &BattlePassItem::_unlockBtn, &BattlePassItem::_superRewardItem>();
    item.Fields<&BattlePassItem::_slots>();
}

void BattlePassItem::OnWake() {
    for (const PassTrack track : passTracks)
        _slots.at(static_cast<size_t>(track)).button->OnClickEvent.Add<&BattlePassItem::OnClickReward>(this, track);
    _unlockBtn->OnClickEvent.Add<&BattlePassItem::OnClickNextLevel>(this);
}

void BattlePassItem::SetInfo(const BattlePassLevelConfig& config) {
    const BattlePassManager& pass = BattlePassManager::Instance();
    const int currentLevel = pass.GetBattlePassInfo().level;
    _level = config.Level;
    _step->Show(_level, currentLevel >= _level, currentLevel == _level);
    _superRewardItem->SetActive(config.EffectRequired == 1);
    const bool isNext = currentLevel == _level - 1;
    _unlockBtn->Object().SetActive(isNext);
    if (isNext) _unlockBtn->Get<PriceButton>()->ShowPrice(ResourceType::Gem_Purple, pass.GetLevelCost());

    for (const PassTrack track : passTracks) {
        const Slot& slot = _slots.at(static_cast<size_t>(track));
        const RewardItemBase& reward = BattlePassManager::RewardOf(config, track);
        slot.card->Setup(reward);
        slot.card->SetAmount(reward.Amount);
        if (pass.GetRewardData(_level).IsCollected(ToFundType(track))) slot.card->SetState(RewardCard::State::Claimed);
        else slot.card->SetState(pass.IsPurchased(track) ? RewardCard::State::Open : RewardCard::State::Locked);
        slot.alert->SetActive(pass.CheckCanClaimReward(_level, track));
    }
}

void BattlePassItem::OnClickReward(PassTrack track) {
    BattlePassManager& pass = BattlePassManager::Instance();
    if (pass.CollectReward(_level, track, &_slots[static_cast<size_t>(track)].card->Object())) return;

    const int season = pass.GetBattlePassInfo().issue;
    const RewardItemBase& reward =
        BattlePassManager::RewardOf(*pass.GetLevelConfigByIssueAndLevel(season, _level), track);
    if (reward.ResourceType == ResourceType::Box_Reward) BattlePassRewardInfoBox::Instance()->Show(track, reward.Id);
}

void BattlePassItem::OnClickNextLevel() { BattlePassBuyLevelBox::Instance()->Show(); }

void BattlePassLastRewardBox::Describe(Description& row) {
    row.Required<&BattlePassLastRewardBox::_descriptionText, &BattlePassLastRewardBox::_countText,
                 &BattlePassLastRewardBox::_rewardBoxBtn, &BattlePassLastRewardBox::_boxImage,
                 &BattlePassLastRewardBox::_boxAnimation>();
}

void BattlePassLastRewardBox::OnWake() {
    _rewardBoxBtn->OnClickEvent.Add<&BattlePassLastRewardBox::OnClickRewardBox>(this);
}

void BattlePassLastRewardBox::UpdateShow() {
    const BattlePassManager& pass = BattlePassManager::Instance();
    const BattlePassConst& constants = *ConfigManager::GetConfig<BattlePassConst>();
    _countText->text =
        Text(Translated("BattlePass.ExtraRewardLeft"), pass.GetBattlePassBoxOpenCount(), "/", constants.ExtraTotal);
    _descriptionText->text = Translated("BattlePass.ExtraRewardDes", {pass.GetLastNeedExp()});
    _boxImage->sprite = RewardItemBase{ResourceType::Box_Reward, constants.ExtraReward}.GetSprite();
    _boxAnimation->Play(pass.CheckRewardBoxOpen() ? "bp_box5_dailingqu" : "bp_box5_moren");
}

void BattlePassLastRewardBox::OnClickRewardBox() {
    if (BattlePassManager::Instance().OpenBox()) return;
    BattlePassRewardInfoBox::Instance()->Show(PassTrack::Free,
                                              ConfigManager::GetConfig<BattlePassConst>()->ExtraReward);
}
