#include "TestRun.h"
#include "battle/TimeManager.h"
#include "battle/shop/UIRevive.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/MasterConfig.h"
#include "rewards/ResourceManager.h"
#include "services/sdk/OstrelKit.h"

static int Gems() { return ResourceManager::GetRemainingAmount(ResourceType::Gem_Purple); }
static void SetGems(int amount) {
    ResourceManager::Instance()->SubtractResource(ResourceType::Gem_Purple, Gems(), {});
    ResourceManager::Instance()->AddResource(ResourceType::Gem_Purple, amount, {});
}
static bool IsOffered() { return GameManager::Instance()->UIRevive->IsOffered(); }

TEST_CASE("a run has one revive for an ad and one for gems, as they are shown") {
    for (const auto& [isNewSetup, price, adPercent] : {std::tuple(true, 30, 30), std::tuple(false, 10, 100)}) {
        CAPTURE(isNewSetup);
        DataFolder::DeleteAll();
        TestRun run;
        MasterConfig::Instance().NewReviveSetup = isNewSetup;
        const float full = WallManager::Instance()->MaxHealth();
        SetGems(100);
        run.Fight();
        run.BreakWall();
        CHECK(run.Shows(Text(adPercent, "% HP")));
        run.Tap("Watch");
        REQUIRE(run.RunUntil([] { return !IsOffered(); }));
        CHECK(run.Wall() == doctest::Approx(full * static_cast<float>(adPercent) / 100));
        CHECK(WallManager::Instance()->IsShieldActive());
        CHECK(Time::Scale() > 0);

        run.BreakWall();
        run.Run(2.5f);
        CHECK(!run.Shows("Watch", 0));
        run.Tap("ForGems");
        GameManager::Instance()->UIRevive->OnReviveUsingGem();
        GameManager::Instance()->UIRevive->OnReviveUsingGem();
        CHECK(Gems() == 100 - price);
        CHECK(run.Wall() == full);

        run.BreakWall();
        CHECK(GameManager::IsInState(GameState::GameEnd));
    }
}

TEST_CASE("the offer of a revive outlasts a failed ad, too few gems and a pause that ends above it") {
    TestRun run;
    SetGems(29);
    run.Fight();
    run.BreakWall();
    OstrelKit::Ads().isCompleted = false;
    run.Tap("Watch");
    CHECK(run.Shows("Please check your internet connection."));
    {
        BattlePause other;
        other.Begin();
    }
    CHECK(Time::Scale() == 0);
    GameManager::Instance()->UIRevive->OnReviveUsingGem();
    CHECK(Gems() == 29);
    CHECK(IsOffered());
    GameManager::Instance()->UIRevive->OnClickGiveUp();
    CHECK(GameManager::IsInState(GameState::GameEnd));
    CHECK(Time::Scale() == 1);
}

TEST_CASE("a revive throws the crowd back from the wall") {
    TestRun run;
    run.Fight();
    const auto& enemies = EnemyManager::Instance()->AliveEnemyList;
    REQUIRE(run.RunUntil([&] { return !enemies.empty() && enemies[0]->HasReachedEnd; }, 40));
    EnemyEntity& first = *enemies[0];
    const float place = first.WorldPosition().y;
    run.BreakWall();
    run.Tap("Watch");
    REQUIRE(run.RunUntil([] { return !IsOffered(); }));
    run.Run(0.3f);
    CHECK(first.WorldPosition().y > place + 1);
}

TEST_CASE("after a revive the fight is seen from as near as before") {
    TestRun run;
    run.Fight();
    run.Run(1);
    const CameraView& view = *GameManager::Instance()->GameplayVirtualCamera;
    const float size = view.orthographicSize;
    run.BreakWall();
    run.Tap("Watch");
    REQUIRE(run.RunUntil([] { return !IsOffered(); }));
    run.Run(2);
    CHECK(view.orthographicSize == size);
}

TEST_CASE("the first stage has no revive") {
    TestRun run({.chapter = 0});
    run.Fight();
    run.BreakWall();
    CHECK(GameManager::IsInState(GameState::GameEnd));
}
