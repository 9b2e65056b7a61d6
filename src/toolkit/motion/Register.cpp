#include "assets/Content.h"
#include "toolkit/motion/Followers.h"
#include "toolkit/motion/KTweens.h"
#include "toolkit/motion/Showing.h"
#include "toolkit/motion/Swings.h"

void RegisterToolkitMotion() {
    Content::Register<BouncyAnimation, FadeWhenPlayerBehind, FadeWhenPlayerBehindTrigger, FollowParent, FollowTransform, FollowTransformXYZ, KTweenJobHandler, KTweens, LookAtCamera,
                      LookAtTransform, LookAtXZUI, MoveTowardsTarget, ObjectHideShowLooped, RotateAlways, ScaleUpDown, ShowRandomObjectOnEnable>();
}
