#include "offline/Register.h"
#include "offline/OfflineGridData.h"

// Each in its folder's Register.cpp.
void RegisterOfflineBoard();
void RegisterOfflineScreens();

void RegisterOffline() {
    RegisterOfflineBoard();
    RegisterOfflineScreens();
    Content::Register<OfflineContent>();
}
