#include "rewards/ui/RewardCard.h"
#include "rewards/ui/UIResourceTracker.h"
#include "rewards/ui/UiResourceInfo.h"

void RegisterRewardUi() {
    Content::Register<RewardCard>();
    Content::Register<UiResourceInfo>();
    Content::Register<UIResourceTracker>();
}
