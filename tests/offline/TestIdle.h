#pragma once
#include "../battle/TestRun.h"
#include "battle/board/DPSManager.h"
#include "offline/OfflineSystemData.h"
#include "offline/OfflineSystemManager.h"
#include "offline/board/OfflineUIOptionPanel.h"
#include "offline/screens/OfflineScene.h"
#include "rewards/ResourceManager.h"

// The whole game, with a player who has gone from the lobby to the idle board. Unless said otherwise it is Wednesday,
// when the ball falls down the column 5, and he has been there before.
struct TestIdle : TestGame {
    static constexpr double Minute = 60;

    static Opening Player(int weekDay = 3, bool knowsBoard = true) {
        return {.chapter = 4,
                .save = {{"CloudPlayerLevelData", R"({"pl_lv": 8})"}},
                .preferences = {{"OfflineSystemGuide", knowsBoard}},
                .clock = {2027, 1, 3 + weekDay, 10}};
    }
    explicit TestIdle(Opening opening = Player()) : TestGame(std::move(opening)) { Enter(); }

    void Enter() {
        Open("Offline");
        REQUIRE(RunUntil([] { return OfflineScene::Instance()->isAllInitializeComplete; }));
        Run(0.5f);
    }
    void Reopen(double secondsAway) {
        Restart(secondsAway);
        Enter();
    }
    void Move(const PlacableItem& piece, const Cell& cell) {
        Drag(TestRun::On(piece), TestRun::Below(cell));
        Run(0.6f);
    }
    void Place(size_t slot, int row, int column) { Move(*Offer(slot), *GridManager::Instance()->At(row, column)); }
    float Start() {  // answers the rate
        Tap("START");
        REQUIRE(IsRunning());
        return OfflineSystemData::GetGoldPerMinute();
    }
    float StartWithOneTower() {
        Place(0, 1, 6);
        return Start();
    }
    int Claim() {  // answers the gold
        const int before = Gold();
        Tap("Claim");
        return Gold() - before;
    }

    static PlacableItem* Offer(size_t slot) { return Find<OfflineUIOptionPanel>()->Slots()[slot]->PlacableItem(); }
    static bool IsRunning() { return OfflineScene::Instance()->IsStart(); }
    static float Rate() { return DPSManager::Instance()->TotalDPS; }
    static int Gold() { return ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold); }
    static size_t Towers() { return GridManager::Instance()->Pieces(BlockType::Unit).size(); }
};
