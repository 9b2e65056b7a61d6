#include "rewards/screens/chests/ChestBox.h"
#include "rewards/screens/BoxRewardItem.h"
#include "rewards/screens/ChestBoxStore.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "rewards/ui/RewardCard.h"

void ChestBox::Describe(Description& chest) {
    chest.Required<&ChestBox::box, &ChestBox::rewardCard>();
    chest.Fields<&ChestBox::startCardPosY, &ChestBox::_look>();
}

void ChestBox::OnWake() { box->Wear(_look); }

void ChestBox::Open(const RewardEntry& reward, bool isFirst) {
    rewardCard->Object().SetActive(false);
    box->OpenChest(isFirst, {this, [this, reward] { MoveCard(reward); }});
}

void ChestBox::MoveCard(const RewardEntry& reward) {
    rewardCard->PopAnimation({ResourceType::Unit_Card, reward.UnitId, reward.Count}, {0, startCardPosY}, reward.IsNew);
    box->Tint(rewardCard->Light());
    AfterReal(0.3f, [this] { OnCardCompleteEvent.Raise(); });
}

void ChestBox::FlyReward() {
    if (rewardCard->Object().IsActive())
        ItemSpawnerManager::Instance()->SpawnItem(std::vector{rewardCard->card}, SpawnItemType::UnitCard);
}
