#include "rewards/ui/UIResourceTracker.h"
#include "rewards/ui/UiResourceInfo.h"

void RegisterRewardUi() {
    Content::Register<UiResourceInfo>();
    Content::Register<UIResourceTracker>();
}
