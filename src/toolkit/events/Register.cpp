#include "assets/Content.h"
#include "toolkit/events/CustomEvents.h"

void RegisterToolkitEvents() {
    Content::Register<DelayedCustomEvent, FrameRateSetter, OnAwakeCustomEvents, OnEnableCustomEvents, OnMouseDownCustomEvents, OnStartCustomEvents, OnTriggerEnterCustomEvents>();
}
