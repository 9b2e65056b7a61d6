#include "rewards/RewardTransferData.h"

void RewardTransferData::InItRewardInfos(std::vector<RewardInfo> rewards) {
    std::ranges::sort(rewards, {}, [](const RewardInfo& reward) {
        return std::pair(!IsKey(reward.ResourceType), reward.ResourceType);
    });
    Instance()._rewardInfos = std::move(rewards);
}
