#include "assets/Content.h"
#include "lobby/screens/settings/SettingLanguageMenu.h"
#include "lobby/screens/settings/SettingMenu.h"
#include "lobby/screens/settings/SettingMenuItem.h"

void RegisterLobbySettings() {
    Content::Register<SettingLanguageMenu>();
    Content::Register<SettingMenu>();
    Content::Register<SettingMenuItem>();
    Content::Register<SettingsButton>();
    Content::Register<UILanguageItem>();
}
