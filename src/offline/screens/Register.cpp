#include "assets/Content.h"
#include "offline/screens/OfflineEntrance.h"
#include "offline/screens/OfflineGoldShowRoot.h"
#include "offline/screens/OfflineRewardView.h"
#include "offline/screens/OfflineScene.h"

void RegisterOfflineScreens() {
    Content::Register<OfflineEntrance>();
    Content::Register<OfflineGoldShowRoot>();
    Content::Register<OfflineRewardView>();
    Content::Register<OfflineScene>();
}
