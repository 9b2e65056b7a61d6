#include "rewards/ui/GameplayRewardSpawnerManager.h"
#include "rewards/RewardTransferData.h"
#include "rewards/ui/ItemSpawnerManager.h"

constexpr int MostKeysFlyingHome = 5, MostIconsFlyingHome = 30;

void GameplayRewardSpawnerManager::Describe(Description& spawner) {
    spawner.Required<&GameplayRewardSpawnerManager::spawnPos>();
}

Routine GameplayRewardSpawnerManager::FlyIn() {
    co_await GameSeconds(1);
    const std::vector<RewardInfo> rewards = RewardTransferData::GetRewardInfos();
    for (const RewardInfo& reward : rewards) {
        if (reward.ResourceType == ResourceType::Dummy_Card) continue;
        const int most = RewardTransferData::IsKey(reward.ResourceType) ? MostKeysFlyingHome : MostIconsFlyingHome;
        ItemSpawnerManager::Instance()->SpawnItem(reward.ResourceType, std::min(reward.Amount, most), spawnPos);
        co_await GameSeconds(0.5f);
    }
    RewardTransferData::ClearRewardInfos();
}
