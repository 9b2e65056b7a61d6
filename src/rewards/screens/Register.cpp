#include "rewards/screens/BoosterPackRewardPanel.h"
#include "rewards/screens/BoxRewardDialog.h"
#include "rewards/screens/BoxRewardItem.h"
#include "rewards/screens/BoxSummary.h"
#include "rewards/screens/ChestBoxStore.h"
#include "rewards/screens/UnitLevelChangePanel.h"
#include "rewards/screens/chests/ChestBox.h"
#include "rewards/screens/chests/ChestBoxRewardDialog.h"
#include "rewards/screens/chests/ChestBoxRewardPanelUI.h"
#include "rewards/screens/chests/ChestPityInShop.h"
#include "rewards/screens/orbs/ExpOrbLobbyItem.h"
#include "rewards/screens/orbs/ExperienceOrbInGame.h"
#include "rewards/screens/orbs/ExperienceOrbInLobby.h"
#include "rewards/screens/orbs/ExperienceOrbRewardDialog.h"

void RegisterRewardScreens() {
    Content::Register<BoosterPack>();
    Content::Register<BoosterPackRewardPanel>();
    Content::Register<BoxRewardDialog>();
    Content::Register<BoxRewardItem>();
    Content::Register<BoxSummary>();
    Content::Register<ChestBox>();
    Content::Register<ChestBoxRewardDialog>();
    Content::Register<ChestBoxRewardPanelUI>();
    Content::Register<ChestBoxStore>();
    Content::Register<ChestPityButton>();
    Content::Register<ChestPityInShop>();
    Content::Register<ExpOrbLobbyItem>();
    Content::Register<ExperienceOrbInGame>();
    Content::Register<ExperienceOrbInLobby>();
    Content::Register<ExperienceOrbRewardDialog>();
    Content::Register<ExperienceOrbRewardLevelUpItem>();
    Content::Register<UnitLevelChangeItem>();
    Content::Register<UnitLevelChangePanel>();
}
