/*
 * Registers the idle board's pieces, screens and shipped content, and a developer command that
 * puts the run ahead by 3600 seconds, one hour.
 */
#include "offline/Register.h"
#include "core/DeveloperCommand.h"
#include "offline/OfflineGridData.h"
#include "offline/OfflineSystemManager.h"

// Each in its folder's Register.cpp.
void RegisterOfflineBoard();
void RegisterOfflineScreens();

void RegisterOffline() {
    RegisterOfflineBoard();
    RegisterOfflineScreens();
    Content::Register<OfflineContent>();
    DeveloperCommand::Register(
        {{"", "Add Offline Time One Hour", [] { OfflineSystemManager::Instance().GMAddTimes += 3600; }}});
}
