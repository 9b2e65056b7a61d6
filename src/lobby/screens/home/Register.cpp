#include "assets/Content.h"
#include "lobby/screens/home/DailyLoginRewardManager.h"
#include "lobby/screens/home/PlayButtonAnimationController.h"
#include "lobby/screens/home/UIBaseHPUpgrade.h"
#include "lobby/screens/home/UIBattleTab.h"
#include "lobby/screens/home/UiLevelUpManager.h"

void RegisterLobbyHome() {
    Content::Register<DailyLoginRewardManager>();
    Content::Register<PlayButtonAnimationController>();
    Content::Register<UIAreaItem>();
    Content::Register<UIBaseHPUpgrade>();
    Content::Register<UIBattleTab>();
    Content::Register<UIChapterResistWeakPanel>();
    Content::Register<UINextUnlockingTowerItem>();
    Content::Register<UiDailyLoginReward>();
    Content::Register<UiDailyLoginRewardInShop>();
    Content::Register<UiLevelUpManager>();
    Content::Register<UiLevelUpRewardInfo>();
    Content::Register<UiStageRewardInfoPanel>();
}
