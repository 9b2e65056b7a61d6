#include "save/Register.h"
#include "assets/Content.h"

// Each in its folder's Register.cpp.
void RegisterBackend();
void RegisterAccountScreens();

void RegisterSavedProgress() {
    RegisterBackend();
    RegisterAccountScreens();
}
