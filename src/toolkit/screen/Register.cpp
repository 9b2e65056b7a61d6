/*
 * Hands the component types of the screen toolkit to Content in a single call.
 */
#include "toolkit/screen/Buttons.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/Countdown.h"
#include "toolkit/screen/Rows.h"
#include "toolkit/screen/Tabs.h"
#include "toolkit/screen/TutorialHand.h"
#include "toolkit/screen/UIFocus.h"
#include "toolkit/screen/UITransition.h"

// A new component of this kind gets its line here and its header above. Hole and ScrollRectFocus
// have no entry, as they aren't components.
void RegisterToolkitScreen() {
    Content::Register<ButtonHelper>();
    Content::Register<CommonMsgPanel>();
    Content::Register<CommonStuffs>();
    Content::Register<HandMouseCursor>();
    Content::Register<TutorialHand>();
    Content::Register<UIAnimation>();
    Content::Register<UIFocus>();
    Content::Register<UIFocusTarget>();
    Content::Register<UITransition>();
    Content::Register<Vignette>();
    Content::Register<Countdown>();
    Content::Register<Rows>();
    Content::Register<Tabs>();
}
