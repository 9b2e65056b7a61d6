#include "assets/Content.h"
#include "combat/feedback/DPIManager.h"
#include "combat/feedback/DamagePointIndicator.h"
#include "combat/feedback/PopText.h"
#include "combat/feedback/ProgressionBar2D.h"
#include "combat/feedback/ToastNotification.h"

void RegisterFeedback() {
    Content::Register<DamagePointIndicator, DPIManager, PopText, PopTextInvoker, PopTextManager, ProgressionBar2D, ToastNotification, ToastNotificationManager>();
}
