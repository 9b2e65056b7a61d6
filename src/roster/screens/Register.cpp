#include "core/DeveloperCommand.h"
#include "lobby/ui/ToastNotification.h"
#include "roster/screens/artifacts/ArtifactBoxes.h"
#include "roster/screens/artifacts/ArtifactItem.h"
#include "roster/screens/artifacts/ArtifactReveal.h"
#include "roster/screens/artifacts/ArtifactSystemDialog.h"
#include "roster/screens/deck/DeckPower.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "roster/screens/deck/UiDeckSortingManager.h"
#include "roster/screens/deck/UiLobbyDeckManagerNew.h"
#include "roster/screens/level/PlayerInMain.h"
#include "roster/screens/level/PlayerLevelDialog.h"
#include "roster/screens/level/PlayerLevelGridViewController.h"
#include "roster/screens/level/PlayerLevelItem.h"
#include "roster/screens/unit/UIUnitSkillTreeInfo.h"
#include "roster/screens/unit/UiPieceInfoPanel.h"
#include "roster/screens/unit/UiUnitStatInfo.h"
#include "roster/screens/unit/UiUnitStatInfoPanel.h"
#include "roster/screens/unit/UnitSheet.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudPlayerLevelData.h"

static int experience = 100;

static void AddPlayerLevelExp() {
    const bool isGood = experience > 0;
    if (isGood) NakamaManager::GetData<CloudPlayerLevelData>().GMAddExp(experience);
    if (auto* toasts = ToastNotificationManager::Instance())
        toasts->ShowToast(isGood ? Text("PlayerLevel exp +", experience) : "PlayerLevel exp must be greater than 0",
                          0.8f);
}

void RegisterRosterScreens() {
    DeveloperCommand::Register({{.group = "PlayerLevel",
                                 .label = "Add Exp",
                                 .run = AddPlayerLevelExp,
                                 .numbers = {{"Add Exp Amount", &experience}}}});
    Content::Register<ArtifactChestBox>();
    Content::Register<ArtifactDescriptionBox>();
    Content::Register<ArtifactInShopBtn>();
    Content::Register<ArtifactItem>();
    Content::Register<ArtifactItemBase>();
    Content::Register<ArtifactItemBox>();
    Content::Register<ArtifactLevelUpDialog>();
    Content::Register<ArtifactRevealDialog>();
    Content::Register<ArtifactSystemDialog>();
    Content::Register<DeckPowerText>();
    Content::Register<LevelUnlockCards>();
    Content::Register<PlayerAttributeItem>();
    Content::Register<PlayerExpShowFly>();
    Content::Register<PlayerInMain>();
    Content::Register<PlayerLevelDialog>();
    Content::Register<PlayerLevelGridViewController>();
    Content::Register<PlayerLevelItem>();
    Content::Register<PlayerLevelUpShow>();
    Content::Register<UIDeckBuildingManager>();
    Content::Register<UIGameplay>();
    Content::Register<UIUnitSkillTreeInfo>();
    Content::Register<UiArmoryCardInfo>();
    Content::Register<UiCpToastNotification>();
    Content::Register<UiDeckSortingManager>();
    Content::Register<UiLobbyDeckCommonderTip>();
    Content::Register<UiLobbyDeckManagerNew>();
    Content::Register<UiPieceInfoPanel>();
    Content::Register<UiUnitStatInfo>();
    Content::Register<UiUnitStatInfoPanel>();
    Content::Register<UnitSheet>();
}
