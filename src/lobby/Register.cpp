/*
 * Registers the lobby's own conditions, mission types and settings with Content, then lets the UI
 * and screen folders add theirs through their own functions. A new type of this folder that files
 * have to know needs a line here too.
 */
#include "lobby/Register.h"
#include "assets/Content.h"
#include "lobby/FeatureUnlockConditionData.h"
#include "lobby/MissionTaskSystem.h"
#include "lobby/SettingManager.h"

// Each in its folder's Register.cpp.
void RegisterLobbyUi();
void RegisterLobbyScreens();

void RegisterLobby() {
    Content::Register<ArtifactFeatureUnlockConditionData>();
    Content::Register<BattlePassFeatureUnlockConditionData>();
    Content::Register<ChestPityFeatureUnlockConditionData>();
    Content::Register<FeatureUnlockConditionData>();
    Content::Register<FundFeatureUnlockConditionData>();
    Content::Register<MissionTaskData>();
    Content::Register<MissionTaskSystem>();
    Content::Register<NewbieSevenDayUnlockConditionData>();
    Content::Register<SettingManager>();
    RegisterLobbyUi();
    RegisterLobbyScreens();
}
