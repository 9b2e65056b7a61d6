#include "rewards/Rewards.h"
#include "assets/Content.h"
#include "rewards/RewardManager.h"

void RegisterRewards() { Content::Register<RewardManager>(); }
