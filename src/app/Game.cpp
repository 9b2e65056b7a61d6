#include "app/Folders.h"
#include "app/Game.h"
#include "Engine.h"
#include "app/CommonSceneManager.h"
#include "app/Showcase.h"
#include "assets/Content.h"
#include "battle/Battle.h"
#include "combat/Combat.h"
#include "config/Config.h"
#include "core/Core.h"
#include "lobby/Lobby.h"
#include "rewards/Rewards.h"
#include "roster/Roster.h"
#include "save/SavedProgress.h"
#include "services/Services.h"
#include "shop/Shop.h"
#include "skills/Skills.h"
#include "toolkit/Toolkit.h"
#include "units/Units.h"

void NameStartSteps();    // in StartSteps.cpp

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
    RegisterRewards();
    RegisterRoster();
    RegisterShop();
    RegisterSkills();
    Content::Register<CommonSceneManager, Showcase>();
    NameStartSteps();
}

void OpenContent() { Content::Open({ContentFolder, ForgedFolder}); }
