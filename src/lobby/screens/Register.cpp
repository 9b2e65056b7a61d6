#include "assets/Content.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabButton.h"
#include "lobby/screens/TabController.h"
#include "lobby/screens/UINewFeatureUnlockAnimation.h"
#include "lobby/screens/home/PlayButtonAnimationController.h"
#include "lobby/screens/settings/SettingLanguageMenu.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "lobby/screens/settings/SettingMenuItem.h"

void RegisterLobbyScreens() {
    Content::Register<FeatureUnlockManager>();
    Content::Register<HomePopupQueue>();
    Content::Register<LobbyManager>();
    Content::Register<PlayButtonAnimationController>();
    Content::Register<SettingLanguageMenu>();
    Content::Register<SettingMenu>();
    Content::Register<SettingMenuItem>();
    Content::Register<SettingsButton>();
    Content::Register<TabButton>();
    Content::Register<TabController>();
    Content::Register<TabPanel>();
    Content::Register<UILanguageItem>();
    Content::Register<UINewFeatureUnlockAnimation>();
}
