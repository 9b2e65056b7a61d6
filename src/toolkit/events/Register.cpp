#include "assets/Content.h"
#include "toolkit/events/CustomEvents.h"

void RegisterToolkitEvents() {
    Content::Register<DelayedCustomEvent>();
    Content::Register<FrameRateSetter>();
    Content::Register<OnAwakeCustomEvents>();
    Content::Register<OnEnableCustomEvents>();
    Content::Register<OnMouseDownCustomEvents>();
    Content::Register<OnStartCustomEvents>();
    Content::Register<OnTriggerEnterCustomEvents>();
}
