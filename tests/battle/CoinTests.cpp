/*
 * Checks how coins are earned, spent and shown during a battle. The cases change the amount
 * through the CoinManager of a running TestBattle and compare what it holds with what its counter
 * shows.
 */
#include "TestBattle.h"
#include "battle/CoinManager.h"
#include "config/tables/CampaignTables.h"
#include "ui/Graphic.h"

// The instance belongs to the running battle, so call this only while a TestBattle exists.
static CoinManager& Coins() { return *CoinManager::Instance(); }

TEST_CASE("a run begins with the coins of its stage, and never holds more than the limit") {
    TestBattle battle;
    battle.RunUntil(GameState::Shop);
    const LevelConfig* stage =
        LevelProgressManager::GetLevelConfigByLevelData(LevelProgressManager::Instance()->GetCurrentLevelData());
    CHECK(Coins().CurrentCoinAmount() == stage->InitialCoinAmount);
    Coins().AddCoin(1e6f);
    CHECK(Coins().CurrentCoinAmount() == 99999);
    // The amount stops at 0, yet the full 2000000 count as spent. With true as second argument
    // nothing is added to the spending.
    Coins().ReduceCoin(2e6f, false);
    CHECK(Coins().CurrentCoinAmount() == 0);
    CHECK(Coins().TotalSpendOnCurrentWave == 2e6f);
    Coins().ReduceCoin(5, true);
    CHECK(Coins().TotalSpendOnCurrentWave == 2e6f);
    GameManager::OnShopShowEvent.Raise();
    CHECK(Coins().TotalSpendOnCurrentWave == 0);
}

TEST_CASE(
    "earned coins are there at once, and on the counter when their icons arrive, also while the battle is paused") {
    TestBattle battle;
    battle.RunUntil(GameState::Shop);
    const Label& counter = *Coins().Object().FindChild("Coins/Number")->Get<Label>();
    // Brings the amount to exactly 50, whatever the stage began with.
    Coins().AddCoin(50 - Coins().CurrentCoinAmount());
    Coins().FlyCoin(&Coins().Object(), 12, 3, 20, 0.5f);
    CHECK(Coins().CurrentCoinAmount() == 62);
    CHECK(counter.text == "50");
    // The icons must fly on unscaled time, or the counter would stay at 50 here.
    Time::SetScale(0);
    battle.world.Run(2, 0.02f);
    Time::SetScale(1);
    CHECK(counter.text == "62");
}

// Shares such as 47 / 3 have no exact float, so their plain sum can end just below 47 and leave a
// coin that can't be spent. Every count from 3 to 200 must give exactly 47.
TEST_CASE("the shares of a wave's income add up to coins that can be spent") {
    TestBattle battle;
    for (int kills = 3; kills <= 200; ++kills) {
        Coins().ReduceCoin(CoinManager::MaxCap, true);
        for (int kill = 0; kill < kills; ++kill) Coins().AddCoin(47.f / static_cast<float>(kills));
        CHECK(Coins().CurrentCoinAmount() == 47);
    }
}
