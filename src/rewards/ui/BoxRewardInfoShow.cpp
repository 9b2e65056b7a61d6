#include "rewards/ui/BoxRewardInfoShow.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "lobby/ui/PopBoxController.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "roster/UnitDataManager.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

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

    const RewardDicts rewards = RewardManager::GetRewardBoxDicts(*box);
    RewardCard::Deal({.normal = rewards.normal}, *rewardParent);
    Dictionary<int, int> cardsByRarity;
    for (const auto& [id, cards] : rewards.unit)
        if (const UnitData* unit = UnitDataManager::Instance()->GetUnitData(id))
            AddToDict(cardsByRarity, static_cast<int>(unit->rarityType), cards);
    for (const auto& [rarity, cards] : cardsByRarity)
        RewardCard::Make(*rewardParent).SetCardRarityInfo(static_cast<RarityType>(rarity), cards);
    for (const auto& [id, cards] : rewards.commander) RewardCard::Make(*rewardParent).SetCommanderInfo(id, cards);
}

void BoxRewardInfoShow::Hide() { Get<Popup>()->Hide(); }
