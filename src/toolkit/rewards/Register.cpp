#include "toolkit/rewards/FlyingImage.h"
#include "toolkit/rewards/UIItemDestination.h"
#include "toolkit/rewards/UIItemSpawner.h"

void RegisterToolkitRewards() {
    Content::Register<FlyingImage>();
    Content::Register<UIItemDestination>();
    Content::Register<UIItemSpawner>();
}
