#include "Player.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/TimeManager.h"
#include "battle/WallManager.h"
#include "battle/board/Ball.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/run/TotalDamageCalculator.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "combat/HittableTarget.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/ProgressTables.h"
#include "roster/ArtifactManager.h"
#include "roster/PlayerUnitUsageManager.h"
#include "skills/RunValues.h"
#include "skills/SkillTimerManager.h"
#include "skills/SuperChestManager.h"
#include "skills/views/SkillChoseBox.h"
#include "store/SaveStore.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Canvas.h"
#include "units/PlacableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"

static void EnterBattle(TestGame& game) {
    game.Open("Battle");
    REQUIRE(game.RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
    SkillTimerManager::Instance()->SetEnabled(false);
    SuperChestManager::Instance().StopDropping();
    game.Run(3);
}

static UnitCommon& NewTower(int id) {
    PlacableItem& piece = InGameShopLogic::Instance()->SpawnUnitWithTail(Unit(id), Direction::Up);
    piece.Object().SetActive(true);
    return *piece.Get<UnitCommon>();
}

static EnemyEntity& NewEnemy(const char* kind) {
    EnemyEntity& enemy = *EnemyManager::Instance()->SpawnEnemyPrefab(Ref(Content::Get<TemplateFile>(kind)));
    enemy.HittableTarget->SetMaxHealth(10'000);
    enemy.HittableTarget->SetHealthRemaining(10'000);
    return enemy;
}

static float Coins() { return CoinManager::Instance()->CurrentCoinAmount(); }

// What a hit of 100 by such a tower takes from an enemy.
static float Blow(TestGame& game, const char* enemyKind, int towerId, DamageType type = DamageType::Default) {
    const Ref<HittableTarget> target = NewEnemy(enemyKind).HittableTarget;
    target->ReceiveHit({.damageType = type, .damage = 100, .damagerUnit = NewTower(towerId)});
    game.Run(0.1f);
    return 10'000 - target->HealthRemaining();
}

TEST_CASE("the deck, the towers' levels and the player's level are at work in the next battle") {
    TestGame game(Player(11));
    Unlock({LogJam});
    Roster().ReplaceInDeck(Unit(Comeback), Unit(LogJam));
    Saved<CloudUnitData>().CloudUnitDataConfigList[Plinker].Level = 2;
    Saved<CloudUnitData>().CloudUnitDataConfigList[Merchant].Level = 6;
    EnterBattle(game);
    CHECK(Ids(InGameShopLogic::Instance()->GetAllEquippedUnits()) == std::vector{1, LogJam, 2, 4, 5});
    CHECK(NewTower(Plinker).UnitBase->Damage() == doctest::Approx(13.4));
    CHECK(WallManager::Instance()->MaxHealth() == 100 + 22);
    CHECK(RunValues::Current().MissChancePercent == 0.5f);

    UnitCommon& merchant = NewTower(Merchant);
    merchant.IsInstaShootActive = true;
    GameManager::Instance()->SetGameState(GameState::Gameplay);
    const float coins = Coins();
    merchant.UnitBase->OnPassthrough(*GridManager::Instance()->AllBalls().front());
    CHECK(Coins() == coins + 4);
}

TEST_CASE("each artifact is at work in the next battle") {
    const auto open = [](int id, int level) {
        return Player(1, 0, {{"ArtifactData", Text(R"({"ar_at": {")", id, R"(": {"ar__c": )", level, "}}}")}});
    };
    const auto fight = [](TestGame& game) {
        GameManager::Instance()->OnShopHide();
        REQUIRE(game.RunUntil([] { return GameManager::IsInState(GameState::Gameplay); }));
    };
    const auto stageCoins = [] {
        const LevelProgressManager& progress = *LevelProgressManager::Instance();
        return static_cast<float>(
            progress.GetLevelConfigByLevelData(progress.GetCurrentLevelData())->InitialCoinAmount);
    };
    const auto makeCertain = [](int id) {
        ConfigManager::GetConfig<ArtifactConfigTable>()->ParseConfigure(Text(id, ",a,,icons/gold,d,1,1,1,1,100"));
    };

    SUBCASE("coins to begin with") {
        TestGame game(open(Artifacts::StartCoins, 3));
        EnterBattle(game);
        CHECK(Coins() == stageCoins() + 15);
    }
    SUBCASE("a stronger wall") {
        TestGame game(open(Artifacts::WallHealth, 4));
        EnterBattle(game);
        CHECK(WallManager::Instance()->MaxHealth() == 120);
    }
    SUBCASE("interest when a wave begins") {
        TestGame game(open(Artifacts::Interest, 2));
        EnterBattle(game);
        fight(game);
        game.Run(2);
        CHECK(Coins() == stageCoins() + 2 * std::floor(stageCoins() / 10));
    }
    SUBCASE("coins when a wave ends") {
        TestGame game(open(Artifacts::WaveEndCoins, 5));
        EnterBattle(game);
        const float before = CoinManager::Instance()->CurrentCoinAmount();
        GameManager::OnWaveEndEvent.Raise(0);
        CHECK(CoinManager::Instance()->CurrentCoinAmount() >= before + 10);
    }
    SUBCASE("a skill before the first wave") {
        TestGame game(open(Artifacts::FirstSkill, 1));
        EnterBattle(game);
        fight(game);
        CHECK(game.RunUntil([] { return SkillChoseBox::Instance()->IsChoosing(); }, 3));
    }
    SUBCASE("more damage to bosses") {
        TestGame game(open(Artifacts::BossDamage, 10));
        EnterBattle(game);
        CHECK(Blow(game, "combat/enemies/Boss1", Plinker) == doctest::Approx(150));
        CHECK(Blow(game, "combat/enemies/Melee", Plinker) == doctest::Approx(100));
    }
    SUBCASE("coins from critical hits") {
        TestGame game(open(Artifacts::CriticalCoin, 1));
        EnterBattle(game);
        makeCertain(Artifacts::CriticalCoin);
        fight(game);
        Blow(game, "combat/enemies/Melee", Plinker, DamageType::Critical);
        Blow(game, "combat/enemies/Melee", Plinker);
        game.Run(1.5f);
        CHECK(Coins() == stageCoins() + 1);
    }
    SUBCASE("offers that cost nothing") {
        TestGame game(open(Artifacts::FreeOffer, 1));
        EnterBattle(game);
        const auto slots = UIOptionPanel::Instance()->GetUIOptionItems();
        SUBCASE("from the first") {
            makeCertain(Artifacts::FreeOffer);
            UIOptionPanel::Instance()->OnReroll();
        }
        SUBCASE("once the coins for them are there") {
            CoinManager::Instance()->ReduceCoin(Coins(), true);
            slots[1]->Lock();
            makeCertain(Artifacts::FreeOffer);
            CoinManager::Instance()->AddCoin(500);
        }
        for (const UIOptionItem* slot : slots) CHECK(slot->CurrentPrice() == 0);
    }
    SUBCASE("more gold from the coins that are left") {
        TestGame game(open(Artifacts::LeftoverGold, 5));
        EnterBattle(game);
        CoinManager::Instance()->AddCoin(500);  // three hundred of them count
        GameManager::Instance()->OnGameEnd(true);
        CHECK(Gold() == 390);
    }
}

TEST_CASE("in repeated chapters enemies resist the player's favourites and fear what he neglects") {
    TestGame game(Player());
    PlayerUnitUsageManager& usage = *PlayerUnitUsageManager::Instance();
    CHECK(PlayerUnitUsageManager::GetCurrentMatchUp().resisted.empty());
    // A unit's key needn't be its configuration id.
    Content::Put("units/keys/Other.json", R"({"UniqueKey": {"uniqueId": 4711}})");
    Unit(Plinker).UniqueKey = Content::Get<UniqueKey>("units/keys/Other");
    Unlock({LogJam});
    usage.OnPlaceUnit(Unit(Plinker));
    usage.OnPlaceUnit(Unit(Merchant));  // he never counts

    LevelProgressManager::Instance()->DebugSet(12, 0);
    REQUIRE(LevelProgressManager::Instance()->LoopCount > 0);
    EnterBattle(game);
    CHECK(Blow(game, "combat/enemies/Melee", Plinker) == doctest::Approx(30));
    const std::vector<int> weaknesses = PlayerUnitUsageManager::GetCurrentMatchUp().weaknesses;
    REQUIRE(weaknesses.size() == 1);
    CHECK(!Roster().IsUnitEquiped(weaknesses[0]));
    CHECK(Blow(game, "combat/enemies/Melee", weaknesses[0]) == doctest::Approx(130));
    CHECK(Blow(game, "combat/enemies/Melee", BigHello) == doctest::Approx(100));
    CHECK(NewTower(Plinker).SetupResistWeaknessIcon().isShown);
    CHECK(SaveStore::Load<ChapterUnitMatchUpInfo>("Chapter_Unit_Match_Up_Info_Save_Key").resistanceUnitInfos ==
          std::vector{4711});
}

TEST_CASE("a match-up leaves out the far end of the ranking, names nobody twice, and stays for its chapter") {
    TestGame game(Player());
    Roster().UnlockUnitDataByChapter(99);
    for (int id = 1; id <= 8; ++id)
        for (int placed = 0; placed < id; ++placed) PlayerUnitUsageManager::Instance()->OnPlaceUnit(Unit(id));
    for (int chapter = 20; chapter < 40; ++chapter) {
        const ChapterUnitMatchUpInfo& matchUp =
            PlayerUnitUsageManager::Instance()->GetChapterUnitMatchUpInfo(chapter, 3, 3);
        REQUIRE(matchUp.resistanceUnitInfos.size() == 3);
        REQUIRE(matchUp.weaknessUnitInfos.size() == 3);
        for (const int id : matchUp.resistanceUnitInfos) {
            CHECK(id > 2);
            CHECK(std::ranges::count(matchUp.weaknessUnitInfos, id) == 0);
        }
    }
    const std::string last = Printed(PlayerUnitUsageManager::Instance()->GetChapterUnitMatchUpInfo(39, 3, 3));
    game.Restart();
    CHECK(Printed(PlayerUnitUsageManager::Instance()->GetChapterUnitMatchUpInfo(39, 1, 5)) == last);
}

TEST_CASE("each wave adds its own damage to a unit's record, not the run's total") {
    TestGame game(Player());
    EnterBattle(game);
    for (int wave = 0; wave < 2; ++wave) {
        TotalDamageCalculator::AddDamage(Plinker, 10);
        GameManager::Instance()->OnWaveEnd(wave);
    }
    auto stored = SaveStore::Load<PlayerUnitUsageSavaData>("Player_Unit_Usage_Data_Save_Key");
    CHECK(stored.playerUnitUsageDatas[Plinker].damageCount == 20);
}

TEST_CASE("a tap on a piece opens its sheet and holds the battle; an offer that is too dear can be kept from there") {
    TestGame game(Player());
    EnterBattle(game);
    UIOptionItem& slot = *UIOptionPanel::Instance()->GetUIOptionItems()[0];
    const auto offerAndTap = [&](int id) {
        InGameShopLogic& shop = *InGameShopLogic::Instance();
        PlacableItem& piece = shop.SpawnUnitWithTail(Unit(id), Direction::Up);
        slot.SetupItem(piece, {.ResourceType = ResourceType::InGameCurrency, .Cost = 10});
        game.Run(1);
        const Vector place = Canvas::ScreenPlaceOf(piece.Object());
        game.Drag(place, place);
        game.Run(0.1f);
    };
    offerAndTap(Merchant);
    CHECK(!TimeManager::Instance()->IsGamePaused());

    CoinManager::Instance()->ReduceCoin(CoinManager::MaxCap, true);
    offerAndTap(Plinker);
    CHECK(TimeManager::Instance()->IsGamePaused());
    CHECK(game.Shows("Plinker"));
    for (const char* damage : {"27.6", "62.4", "138", "300", "12"}) {
        game.Tap("NextMerge");
        CHECK(game.Shows(damage, 1));
    }

    CHECK(game.Shows("A short ad keeps this Tower for the next wave."));
    StudioHelper::ShouldSkipRV = true;
    game.Tap("KeepOffer");
    StudioHelper::ShouldSkipRV = false;
    CHECK(game.Hides("Plinker"));
    CHECK(game.RunUntil([] { return !TimeManager::Instance()->IsGamePaused(); }, 1));
    CHECK(slot.IsLocked());
}
