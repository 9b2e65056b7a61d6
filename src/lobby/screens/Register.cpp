#include "assets/Content.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabButton.h"
#include "lobby/screens/TabController.h"
#include "lobby/screens/UINewFeatureUnlockAnimation.h"

// Each in its folder's Register.cpp.
void RegisterLobbyHome();
void RegisterLobbyMissions();
void RegisterLobbySettings();
void RegisterLobbyTasks();
void RegisterLobbyTutorials();

void RegisterLobbyScreens() {
    Content::Register<FeatureUnlockManager>();
    Content::Register<HomePopupQueue>();
    Content::Register<LobbyManager>();
    Content::Register<TabButton>();
    Content::Register<TabController>();
    Content::Register<TabPanel>();
    Content::Register<UINewFeatureUnlockAnimation>();
    RegisterLobbyHome();
    RegisterLobbyMissions();
    RegisterLobbySettings();
    RegisterLobbyTasks();
    RegisterLobbyTutorials();
}
