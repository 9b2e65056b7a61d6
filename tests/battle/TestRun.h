#pragma once
#include "TestGame.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "render/Camera.h"
#include "store/DataFolder.h"
#include "units/PlacableItem.h"

// The whole game in a battle whose shop stands open.
struct TestRun : TestGame {
    explicit TestRun(Opening opening = {.chapter = 1}) : TestGame(std::move(opening)) {
        if (SceneName() != "Battle") Open("Battle");
        WaitForShop();
    }
    void WaitForShop() {
        REQUIRE(RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
        Run(1);
    }
    void Reopen() {  // closes the game, and starts the battle again
        Restart();
        if (SceneName() != "Battle") Open("Battle");
    }
    void Fight() { UIOptionPanel::Instance()->OnFight(); }  // whatever the board deals
    void BreakWall() { WallManager::Instance()->OnTakeDamage(1e6f, {}, true); }

    static UIOptionItem& Slot(size_t i) { return *UIOptionPanel::Instance()->GetUIOptionItems()[i]; }
    static Vector On(const Component& thing) { return Camera::Main()->ToScreen(thing.WorldPosition()); }
    static Vector Below(const Component& thing) {  // where the finger is when a piece hangs over it
        return Camera::Main()->ToScreen(thing.WorldPosition() - Vector{0, 1});
    }
    static float Coins() { return CoinManager::Instance()->CurrentCoinAmount(); }
    static float Wall() { return WallManager::Instance()->CurrentHealth(); }
};
