/*
 * Makes the game's types known to the content and opens the folders it is read from. Main calls
 * RegisterGame before OpenContent, so the types have their names by the time files are read.
 * ReadNamedFile stands apart from both and reads a plain file.
 */
#include "app/Game.h"
#include "app/CommonSceneManager.h"
#include "app/Demos.h"
#include "app/Folders.h"
#include "app/KitShowcase.h"
#include "app/Showcase.h"
#include "assets/Content.h"
#include "battle/Register.h"
#include "combat/Register.h"
#include "config/Register.h"
#include "core/Register.h"
#include "engine/Register.h"
#include "lobby/Register.h"
#include "offline/Register.h"
#include "rewards/Register.h"
#include "roster/Register.h"
#include "save/Register.h"
#include "services/Register.h"
#include "shop/Register.h"
#include "skills/Register.h"
#include "toolkit/Register.h"
#include "units/Register.h"
#include <fstream>

void NameStartSteps();  // in StartSteps.cpp

void RegisterGame() {
    RegisterEngine();
    RegisterToolkit();
    RegisterCore();
    RegisterConfig();
    RegisterServices();
    RegisterBattle();
    RegisterCombat();
    RegisterUnits();
    RegisterSavedProgress();
    RegisterLobby();
    RegisterOffline();
    RegisterRewards();
    RegisterRoster();
    RegisterShop();
    RegisterSkills();
    // This folder's own components; a new one needs its line here before a content file can name
    // it.
    Content::Register<CommonSceneManager>();
    Content::Register<Demo_KSpriteRendererTween>();
    Content::Register<Demo_KTransformTween>();
    Content::Register<DemoCardChoiceSystem>();
    Content::Register<DemoKTimer>();
    Content::Register<KitShowcase>();
    Content::Register<UIFocusDemo>();
    Content::Register<XYCurveDemo>();
    Content::Register<Showcase>();
    NameStartSteps();
}

void OpenContent() { Content::Open({ContentFolder, ForgedFolder, BundleFolder}); }

std::string ReadNamedFile(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(Text("'", path, "' can't be read"));
    // Copies the bytes as they are, with blanks and line ends; an empty file gives an empty text
    // and no exception.
    return {std::istreambuf_iterator<char>(file), {}};
}
