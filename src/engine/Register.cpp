#include "engine/Register.h"
#include "assets/Content.h"

// Each in its folder's Register.cpp.
void RegisterRender();
void RegisterUi();
void RegisterAnimation();
void RegisterPhysics();
void RegisterAudio();

void RegisterEngine() {
    Content::RegisterFiles<TextAsset>(".txt");
    Content::RegisterFiles<TextAsset>(".csv");
    RegisterRender();
    RegisterUi();
    RegisterAnimation();
    RegisterPhysics();
    RegisterAudio();
}
