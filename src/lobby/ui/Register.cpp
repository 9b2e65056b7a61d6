#include "lobby/ui/ToastNotification.h"

void RegisterLobbyUi() {
    Content::Register<ToastNotification>();
    Content::Register<ToastNotificationManager>();
}
