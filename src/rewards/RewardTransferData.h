#pragma once
#include "config/RewardCells.h"
#include "core/Singletons.h"

// Keeps what a run or the idle board has paid for the lobby, where it flies to its counters.
class RewardTransferData : public Singleton<RewardTransferData> {
public:
    static void InItRewardInfos(std::vector<RewardInfo> rewards);  // keys fly first, then the others by their kinds
    static const std::vector<RewardInfo>& GetRewardInfos() { return Instance()._rewardInfos; }
    static void ClearRewardInfos() { Instance()._rewardInfos.clear(); }
    static bool IsKey(ResourceType type) { return type == ResourceType::Key_Small || type == ResourceType::Key_Large; }

private:
    std::vector<RewardInfo> _rewardInfos;
};
