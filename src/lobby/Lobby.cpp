#include "lobby/Lobby.h"
#include "assets/Content.h"
#include "lobby/SettingMenu.h"

void RegisterLobby() { Content::Register<SettingMenu>(); }
