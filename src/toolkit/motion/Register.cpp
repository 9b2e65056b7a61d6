#include "assets/Content.h"
#include "toolkit/motion/Followers.h"
#include "toolkit/motion/KTweens.h"
#include "toolkit/motion/Showing.h"
#include "toolkit/motion/Swings.h"

void RegisterToolkitMotion() {
    Content::Register<BouncyAnimation>();
    Content::Register<FadeWhenPlayerBehind>();
    Content::Register<FadeWhenPlayerBehindTrigger>();
    Content::Register<FollowParent>();
    Content::Register<FollowTransform>();
    Content::Register<FollowTransformXYZ>();
    Content::Register<KTweens>();
    Content::Register<LookAtCamera>();
    Content::Register<LookAtTransform>();
    Content::Register<LookAtXZUI>();
    Content::Register<MoveTowardsTarget>();
    Content::Register<ObjectHideShowLooped>();
    Content::Register<RotateAlways>();
    Content::Register<ScaleUpDown>();
    Content::Register<ShowRandomObjectOnEnable>();
}
