#include "assets/Content.h"
#include "core/DeveloperCommand.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "lobby/LobbyEvents.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabButton.h"
#include "lobby/screens/TabController.h"
#include "lobby/screens/UINewFeatureUnlockAnimation.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudNewbieSevenDayData.h"

// Each in its folder's Register.cpp.
void RegisterLobbyHome();
void RegisterLobbyMissions();
void RegisterLobbySettings();
void RegisterLobbyTasks();
void RegisterLobbyTutorials();

static void ReinitFeatureUnlock() {
    if (const LobbyManager* lobby = LobbyManager::Instance()) lobby->FeatureUnlockManager->Initialize();
}

static void AddNewbieSevenDayDay() {
    auto& week = NakamaManager::GetData<CloudNewbieSevenDayData>();
    if (!TimeFetcher::Trusted() || !week.HasData() || !week.StartTimeUtc.IsSet()) return;
    week.StartTimeUtc = week.StartTimeUtc.Plus(-86400);
    week.Save();
    EventDispatcher::DispatchEvent(OnNewbieSevenDayTaskUpdateEvent{});
}

void RegisterLobbyScreens() {
    DeveloperCommand::Register(
        {{"", "ReinitFeatureUnlock", ReinitFeatureUnlock}, {"NewbieSevenDay", "+1 Day", AddNewbieSevenDayDay}});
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
