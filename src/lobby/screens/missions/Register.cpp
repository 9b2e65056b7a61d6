#include "assets/Content.h"
#include "lobby/screens/missions/MissionTaskManager.h"
#include "lobby/screens/missions/MissionTaskPanelUI.h"

void RegisterLobbyMissions() {
    Content::Register<MissionTaskInfoUI>();
    Content::Register<MissionTaskItemUI>();
    Content::Register<MissionTaskManager>();
    Content::Register<MissionTaskModeButtonUI>();
    Content::Register<MissionTaskPanelUI>();
}
