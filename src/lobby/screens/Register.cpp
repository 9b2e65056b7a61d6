#include "lobby/screens/SettingMenu.h"

void RegisterLobbyScreens() { Content::Register<SettingMenu>(); }
