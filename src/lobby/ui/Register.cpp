#include "lobby/ui/Alerts.h"
#include "lobby/ui/PopBoxController.h"
#include "lobby/ui/ToastNotification.h"
#include "lobby/ui/UILock.h"
#include "lobby/ui/UiTopBar.h"

void RegisterLobbyUi() {
    Content::Register<UILock>();
    Content::Register<ToastNotification>();
    Content::Register<ToastNotificationManager>();
    Content::Register<AlertTrackerUI>();
    Content::Register<PopBox>();
    Content::Register<UiAlertTracker>();
    Content::Register<UiTopBar>();
}
