#include "rewards/Rewards.h"
#include "assets/Content.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "rewards/UIResourceTracker.h"
#include "rewards/UiResourceInfo.h"

void RegisterRewards() { Content::Register<ResourceManager, RewardManager, UiResourceInfo, UIResourceTracker>(); }
