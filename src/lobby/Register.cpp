#include "lobby/Register.h"
#include "assets/Content.h"

// Each in its folder's Register.cpp.
void RegisterLobbyUi();
void RegisterLobbyScreens();

void RegisterLobby() {
    RegisterLobbyUi();
    RegisterLobbyScreens();
}
