#include "assets/Content.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabButton.h"
#include "lobby/screens/TabController.h"
#include "lobby/screens/UINewFeatureUnlockAnimation.h"
#include "lobby/screens/home/DailyLoginRewardManager.h"
#include "lobby/screens/home/PlayButtonAnimationController.h"
#include "lobby/screens/home/UIBaseHPUpgrade.h"
#include "lobby/screens/home/UIBattleTab.h"
#include "lobby/screens/home/UiLevelUpManager.h"
#include "lobby/screens/missions/MissionTaskManager.h"
#include "lobby/screens/missions/MissionTaskPanelUI.h"
#include "lobby/screens/settings/SettingLanguageMenu.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "lobby/screens/settings/SettingMenuItem.h"
#include "lobby/screens/tasks/NewbieSevenDayBox.h"
#include "lobby/screens/tasks/TaskCompleteRoot.h"
#include "lobby/screens/tasks/TaskPanel.h"
#include "lobby/screens/tutorials/RewardTutorials.h"
#include "lobby/screens/tutorials/RosterTutorials.h"
#include "lobby/screens/tutorials/TutorialManager.h"

void RegisterLobbyScreens() {
    Content::Register<ArtifactTutorial>();
    Content::Register<BasicFundTutorial>();
    Content::Register<BasicOfflineTutorial>();
    Content::Register<ChapterBoxTutorial>();
    Content::Register<ChestOpenTutorial>();
    Content::Register<CommanderSelectedTutorial>();
    Content::Register<DailyLoginRewardManager>();
    Content::Register<DeckBuildTutorial>();
    Content::Register<FeatureUnlockManager>();
    Content::Register<HomePopupQueue>();
    Content::Register<LobbyManager>();
    Content::Register<MissionTaskInfoUI>();
    Content::Register<MissionTaskItemUI>();
    Content::Register<MissionTaskManager>();
    Content::Register<MissionTaskModeButtonUI>();
    Content::Register<MissionTaskPanelUI>();
    Content::Register<NewbieSevenDayBox>();
    Content::Register<NewbieSevenDayMainIcon>();
    Content::Register<PlayButtonAnimationController>();
    Content::Register<SettingLanguageMenu>();
    Content::Register<SettingMenu>();
    Content::Register<SettingMenuItem>();
    Content::Register<SettingsButton>();
    Content::Register<SevenDayRewadItem>();
    Content::Register<SevenDayTaskItem>();
    Content::Register<TabButton>();
    Content::Register<TabController>();
    Content::Register<TabPanel>();
    Content::Register<TaskButtonRoot>();
    Content::Register<TaskCompleteRoot>();
    Content::Register<TaskItem>();
    Content::Register<TaskPanel>();
    Content::Register<TaskRewardBox>();
    Content::Register<TaskRewardRoot>();
    Content::Register<TowerUpgradeTutorial>();
    Content::Register<TutorialManager>();
    Content::Register<UIAreaItem>();
    Content::Register<UIBaseHPUpgrade>();
    Content::Register<UIBattleTab>();
    Content::Register<UIChapterResistWeakPanel>();
    Content::Register<UILanguageItem>();
    Content::Register<UINewFeatureUnlockAnimation>();
    Content::Register<UINextUnlockingTowerItem>();
    Content::Register<UiDailyLoginReward>();
    Content::Register<UiDailyLoginRewardInShop>();
    Content::Register<UiLevelUpManager>();
    Content::Register<UiLevelUpRewardInfo>();
    Content::Register<UiStageRewardInfoPanel>();
}
