#pragma once
#include "config/RewardCells.h"
#include <vector>

// Keeps what a run has paid for the lobby, where it flies to its counters. Nobody looks there yet.
struct RewardTransferData {
    static void InItRewardInfos(std::vector<RewardInfo> rewards) { _rewardInfos = std::move(rewards); }

private:
    static inline std::vector<RewardInfo> _rewardInfos;
};
