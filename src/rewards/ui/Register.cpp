#include "assets/Content.h"
#include "rewards/ui/BoxRewardInfoShow.h"
#include "rewards/ui/ChapterBoxPreview.h"
#include "rewards/ui/CommonRewardPanel.h"
#include "rewards/ui/GameplayRewardSpawnerManager.h"
#include "rewards/ui/ItemSpawnerManager.h"
#include "rewards/ui/RewardCard.h"
#include "rewards/ui/RewardsPreview.h"
#include "rewards/ui/UIChestCardRarityPanel.h"
#include "rewards/ui/UIResourceTracker.h"
#include "rewards/ui/UiResourceInfo.h"

void RegisterRewardUi() {
    Content::Register<BoxRewardInfoShow>();
    Content::Register<ChapterBoxPreview>();
    Content::Register<CommonRewardPanel>();
    Content::Register<GameplayRewardSpawnerManager>();
    Content::Register<ItemSpawnerManager>();
    Content::Register<RewardCard>();
    Content::Register<RewardsPreview>();
    Content::Register<UIChestCardRarityItem>();
    Content::Register<UIChestCardRarityPanel>();
    Content::Register<UIResourceTracker>();
    Content::Register<UiResourceInfo>();
}
