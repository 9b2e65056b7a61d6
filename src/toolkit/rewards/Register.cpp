#include "toolkit/rewards/FlyingImage.h"
#include "toolkit/rewards/UIItemSpawner.h"

void RegisterToolkitRewards() { Content::Register<FlyingImage, UIItemDestination, UIItemSpawner>(); }
