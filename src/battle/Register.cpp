#include "battle/Register.h"
#include "assets/Content.h"
#include "battle/CoinManager.h"
#include "battle/DoubleSpeedManager.h"
#include "battle/DragGuide.h"
#include "battle/GameManager.h"
#include "battle/PlacementSystem.h"
#include "battle/PopupInGameManager.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"

// Each in its folder's Register.cpp, or in BattleCommands.cpp.
void RegisterBattleCommands();
void RegisterBoard();
void RegisterCampaign();
void RegisterRun();
void RegisterRunShop();

void RegisterBattle() {
    RegisterBattleCommands();
    RegisterCampaign();
    RegisterRun();
    RegisterRunShop();
    RegisterBoard();
    Content::Register<CoinManager>();
    Content::Register<DoubleSpeedManager>();
    Content::Register<DragGuide>();
    Content::Register<GameManager>();
    Content::Register<PlacementSystem>();
    Content::Register<PopupInGameManager>();
    Content::Register<TimeManager>();
    Content::Register<Wall>();
    Content::Register<WallManager>();
    Content::Register<WaveManager>();
}
