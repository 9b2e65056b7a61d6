#include "lobby/Register.h"
#include "assets/Content.h"
#include "lobby/FeatureUnlockConditionData.h"

// Each in its folder's Register.cpp.
void RegisterLobbyUi();
void RegisterLobbyScreens();

void RegisterLobby() {
    Content::Register<FeatureUnlockConditionData>();
    Content::Register<ArtifactFeatureUnlockConditionData>();
    Content::Register<BattlePassFeatureUnlockConditionData>();
    Content::Register<ChestPityFeatureUnlockConditionData>();
    Content::Register<FundFeatureUnlockConditionData>();
    Content::Register<NewbieSevenDayUnlockConditionData>();
    RegisterLobbyUi();
    RegisterLobbyScreens();
}
