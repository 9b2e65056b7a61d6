#include "app/Folders.h"
#include "app/Game.h"
#include "app/Showcase.h"
#include "Engine.h"
#include "assets/Content.h"
#include "battle/Battle.h"
#include "combat/Combat.h"
#include "config/Config.h"
#include "core/Core.h"
#include "services/Services.h"
#include "toolkit/Toolkit.h"
#include "units/Units.h"

void RegisterGame() {
    RegisterEngine();
    RegisterToolkit();
    RegisterCore();
    RegisterConfig();
    RegisterServices();
    RegisterBattle();
    RegisterCombat();
    RegisterUnits();
    Content::Register<Showcase>();
}

void OpenContent() { Content::Open({ContentFolder, ForgedFolder}); }
