#include "rewards/screens/BoxRewardDialog.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "core/EventDispatcher.h"
#include "render/Sprite.h"
#include "rewards/screens/Appearing.h"
#include "rewards/screens/ChestBoxStore.h"
#include "rewards/ui/RewardCard.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void BoxRewardDialog::Describe(Description& dialog) {
    dialog.Required<&BoxRewardDialog::_popup, &BoxRewardDialog::boxAnimation, &BoxRewardDialog::_titleText,
                    &BoxRewardDialog::rewardCardHolder, &BoxRewardDialog::closeBtn>();
    dialog.Fields<&BoxRewardDialog::chestOpenAudio>();
    dialog.Operations<&BoxRewardDialog::Hide>();
}

void BoxRewardDialog::OnWake() {
    SingletonNonpersistent::OnWake();
    EventDispatcher::Of<BoxRewardShowEvent>().Add<&BoxRewardDialog::OnShowWanted>(this);
}

void BoxRewardDialog::ShowRewards(int boxId, const RewardDicts& rewards) {
    Tweens::KillAll(*this);
    _canClose = false;
    _popup->Show();
    Appearing::Go(*closeBtn);
    _rewards = RewardCard::Deal({.normal = rewards.normal, .commander = rewards.commander}, *rewardCardHolder);
    for (const RewardItemBase& cards : RewardDicts{.unit = rewards.unit}.Entries())
        _rewards.emplace_back(RewardCard::Make(*rewardCardHolder, cards));
    for (RewardCard* card : _rewards) {
        card->SetAmount(card->rewardInfo.amount);
        card->Cover();
    }

    const BoxConfig* box = ConfigManager::FindRow<BoxConfigTable>(boxId);
    _titleText->text = box ? Translated(box->Name) : Translated("Reward.Title");
    if (box) boxAnimation->Wear(Content::Find<Sprite>(box->BoxIcon), Content::Find<Sprite>(box->OpenIcon));
    boxAnimation->Play("idle1");
    AfterReal(0.3f, [this] { boxAnimation->OpenChest(true, {this, [this] { ShowCards(); }}); });
}

void BoxRewardDialog::ShowCards() {
    Emit(chestOpenAudio);
    RewardCard::TurnUp(_rewards);
    Appearing::Come(*closeBtn, 0.3f);
    _canClose = true;
}

void BoxRewardDialog::Hide() {
    if (!std::exchange(_canClose, false)) return;
    _popup->Hide();
}
