#include "rewards/ui/BoxRewardInfoShow.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "lobby/ui/PopBoxController.h"
#include "render/Sprite.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void BoxRewardInfoShow::Describe(Description& popup) {
    popup.Required<&BoxRewardInfoShow::boxImage, &BoxRewardInfoShow::titleText, &BoxRewardInfoShow::rewardParent>();
}

void BoxRewardInfoShow::Open(int boxId) {
    if (auto* popup = PopBoxController::Instance().OpenBox<BoxRewardInfoShow>("UI/RewardBox/BoxRewardInfoShow"))
        popup->Show(boxId);
}

void BoxRewardInfoShow::Show(int boxId) {
    const BoxConfig* box = ConfigManager::FindRow<BoxConfigTable>(boxId);
    if (!box) {
        Log::Warning("[BoxRewardInfoShow] BoxConfig not found. boxId=", boxId);
        return Hide();
    }
    boxImage->sprite = Content::Find<Sprite>(box->BoxIcon);
    titleText->text = Translated(box->Name);
    RewardCard::DealUndrawn(RewardManager::GetRewardBoxDicts(*box), *rewardParent);
}

void BoxRewardInfoShow::Hide() { Get<Popup>()->Hide(); }
