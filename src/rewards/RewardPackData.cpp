#include "rewards/RewardPackData.h"
#include "render/Sprite.h"
#include "rewards/RewardManager.h"

void RewardPackData::Describe(Description& pack) { pack.Fields<&RewardPackData::rewardInfos>(); }

void BoosterPackData::Describe(Description& pack) {
    pack.Fields<&BoosterPackData::type, &BoosterPackData::rewardData, &BoosterPackData::priceInGem,
                &BoosterPackData::icon>();
}

void RewardPackData::OnLoad() {
    for (const IRewardInfo& entry : rewardInfos)
        if (!RewardManager::Grants(entry))
            Log::Error(path, ": its reward of the type ", ToNode(entry.type).text, " would grant nothing");
}

std::vector<IRewardInfo> RewardPackData::GetRewardInfos() const {
    std::vector<IRewardInfo> entries;
    for (const IRewardInfo& entry : rewardInfos) std::ranges::copy(entry.Drawn(), std::back_inserter(entries));
    return entries;
}
