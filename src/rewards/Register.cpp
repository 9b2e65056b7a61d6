#include "rewards/Register.h"
#include "assets/Content.h"
#include "rewards/ChestBoxData.h"
#include "rewards/ResourceManager.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPackData.h"

// Each in its folder's Register.cpp.
void RegisterRewardUi();
void RegisterRewardScreens();

void RegisterRewards() {
    RegisterRewardUi();
    RegisterRewardScreens();

    Content::Register<BoosterPackData>();
    Content::Register<ChestBoxData>();
    Content::Register<ResourceManager>();
    Content::Register<RewardManager>();
    Content::Register<RewardPackData>();
}
