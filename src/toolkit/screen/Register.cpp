#include "toolkit/screen/Buttons.h"
#include "toolkit/screen/CommonStuffs.h"
#include "toolkit/screen/TutorialHand.h"
#include "toolkit/screen/UIFocus.h"
#include "toolkit/screen/UITransition.h"

void RegisterToolkitScreen() {
    Content::Register<ButtonHelper, CommonMsgPanel, CommonStuffs, HandMouseCursor, TutorialHand, UIAnimation, UIFocus, UIFocusTarget, UITransition, Vignette>();
}
