#include "Player.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "config/tables/CampaignTables.h"
#include "config/tables/UnitTables.h"
#include "roster/PlayerLevelManager.h"
#include "roster/UnitPowerCalculator.h"
#include "roster/UnitUpgrade.h"
#include "save/documents/CloudData.h"
#include "save/documents/CloudStatsData.h"
#include "store/SaveStore.h"

TEST_CASE("completed chapters unlock their units, missed ones too, but never those of chests") {
    TestGame game(Player());
    CHECK(Ids(Roster().GetUnlockedUnits()) == std::vector{1, 2, 3, 4, 5});
    CHECK(Roster().GetEquipedUnitKeyList() == std::vector{1, 3, 2, 4, 5});
    const auto comeWithChapter = Roster().GetCurrentChapterUnlockUnitDatas(2);
    REQUIRE(!comeWithChapter.empty());

    const std::vector<int> joined = Ids(Roster().UnlockUnitDataByChapter(2));
    CHECK(std::ranges::count(joined, LogJam) == 1);  // of chapter 1
    for (const int unit : Ids(comeWithChapter)) CHECK(std::ranges::count(joined, unit) == 1);
    CHECK(Roster().GetCurrentChapterUnlockUnitDatas(2).empty());
    Roster().UnlockUnitDataByChapter(99);
    game.Restart();
    CHECK(Roster().IsUnlocked(NosyRocket));
    CHECK(!Roster().IsUnlocked(ChangeOfHeart));
    CHECK(!Roster().IsUnlocked(BottledThunder));
}

TEST_CASE("cards never fall below none, and only a mythic unit is unlocked by its first one") {
    TestGame game(Player());
    Roster().AddUnitCard(LogJam, 3);
    CHECK(!Roster().IsUnlocked(LogJam));
    Roster().SubtractUnitCard(Unit(LogJam), 5);
    CHECK(Roster().GetCardNumber(LogJam) == 0);
    Roster().AddUnitCard(Plinker, std::numeric_limits<int>::max());
    Roster().AddUnitCard(Plinker, 9);
    CHECK(Roster().GetCardNumber(Plinker) == std::numeric_limits<int>::max());

    Roster().AddUnitCard(BottledThunder, 3);
    CHECK(Roster().IsUnlocked(BottledThunder));
    CHECK(Roster().GetCardNumber(BottledThunder) == 2);
    CHECK(game.Shows("Bottled Thunder"));
}

TEST_CASE("an upgrade buys as many levels as gold, cards and the cap allow, and pays for exactly those") {
    // A common unit's levels cost 50, 120, 200 and 300 gold, and 5, 10, 16 and 23 cards.
    const struct {
        const char* what;
        int gold, cards;
        bool wantsAll;
        int level, goldLeft, cardsLeft, exp;
    } cases[] = {
        {"one, though more could be paid", 1000, 50, false, 2, 950, 45, 5},
        {"a coin short", 49, 50, false, 1, 49, 50, 0},
        {"a card short", 1000, 4, true, 1, 1000, 4, 0},
        {"gold for exactly two", 170, 24, true, 3, 0, 9, 15},
        {"cards for three", 5000, 39, true, 4, 4630, 8, 30},
        {"up to the cap", 20000, 500, true, 10, 16620, 271, 225},
    };
    TestGame game(Player());
    for (const auto& expected : cases) {
        CAPTURE(expected.what);
        Saved<CloudUnitData>().CloudUnitDataConfigList[Plinker] = {1, true, expected.cards};
        Saved<CloudPlayerLevelData>().Exp = 0;
        ResourceManager::SubtractResource(ResourceType::Coin_Gold, Gold(), {});
        ResourceManager::AddResource(ResourceType::Coin_Gold, expected.gold, {});
        const int counted = Saved<CloudStatsData>().GetStatInt(StatEnum::HeroLevelUpGreen);

        const auto bought = expected.wantsAll ? UnitUpgrade::BuyAll(Unit(Plinker)) : UnitUpgrade::BuyOne(Unit(Plinker));
        CHECK(LevelOf(Plinker) == expected.level);
        CHECK(Gold() == expected.goldLeft);
        CHECK(Roster().GetCardNumber(Plinker) == expected.cardsLeft);
        CHECK(Saved<CloudPlayerLevelData>().Exp == expected.exp);
        CHECK(bought.playerExp == expected.exp);
        CHECK(Saved<CloudStatsData>().GetStatInt(StatEnum::HeroLevelUpGreen) == counted + expected.level - 1);
    }
}

TEST_CASE("a level without a price is not for free; beyond the table the last price holds") {
    TestGame game(Player(8, 1000));
    ConfigManager::GetConfig<HeroLevelCostConfigTable>()->ParseConfigure("1,0:10,0:1,0:5\n2,0:20,0:2,0:5");
    game.ExpectError("GoldCost missing for rarity");
    Roster().AddUnitCard(Triplet, 99);
    CHECK(UnitUpgrade::BuyAll(Unit(Triplet)).levels == 0);
    CHECK(LevelOf(Triplet) == 1);
    CHECK(UnitDataManager::GetUnitLevelCost(5, RarityType::Common)->gold == 20);
}

TEST_CASE("without player levels the cap is fixed and upgrades teach nothing") {
    TestGame game(Player(1, 1'000'000));
    SwitchPlayerLevelsOff();
    Roster().AddUnitCard(Plinker, 10'000);
    UnitUpgrade::BuyAll(Unit(Plinker));
    CHECK(LevelOf(Plinker) == ConfigManager::GetConfig<CommonConst>()->UnitMaxLevelValue);
    CHECK(Saved<CloudPlayerLevelData>().Exp == 0);
}

TEST_CASE("a unit's power grows with its damage, its level and its kind, and the deck's is their sum") {
    TestGame game(Player());
    const auto damage = [](int id, size_t level) { return Unit(id).ConfigInfo().LevelValue.at(level - 1); };
    // It aims at anybody, hits an area, and is epic.
    Saved<CloudUnitData>().CloudUnitDataConfigList[Crumbles].Level = 1;
    CHECK(UnitPowerCalculator::GetUnitPower(Unit(Crumbles)) ==
          doctest::Approx(1.05 * damage(Crumbles, 1) * 1.25 * 2 * 1.3));
    CHECK(UnitPowerCalculator::GetUnitPower(Unit(Plinker), 2) ==
          doctest::Approx(1.1 * damage(Plinker, 2) * 1.1 * 1.1 * 1.1));
    Saved<CloudUnitData>().CloudUnitDataConfigList[Plinker].Level = 3;  // its first ability
    CHECK(UnitPowerCalculator::GetUnitPower(Unit(Plinker)) ==
          doctest::Approx(1.5 * 1.15 * damage(Plinker, 3) * 1.1 * 1.1 * 1.1));
    Roster().SetEquipedIdList({Crumbles, Merchant});  // he deals no damage
    UnitPowerCalculator::Instance().CalculateCurrentPower();
    CHECK(UnitPowerCalculator::Instance().GetCurrentPower() == UnitPowerCalculator::GetUnitPower(Unit(Crumbles)));
}

TEST_CASE("what files say of units, the deck and the player is brought into range") {
    TestGame game(Player(-5, 0,
                         {{"CloudUnitData", R"({"ut_lc": true, "PreviousChapterIndex": 7,
                                      "ut_d": {"1": {"unit_lv": -3, "unit_uk": true, "unit_c_num": -9}}})"},
                          {"CloudUnitEquipData", R"({"ut_eq_d": [3, 3, 999, 1, 2, 4, 5, 6, 7]})"}}));
    CHECK(LevelOf(Plinker) == 1);
    CHECK(Roster().GetCardNumber(Plinker) == 0);
    CHECK(Saved<CloudUnitData>().PreviousChapterIndex == 0);
    CHECK(PlayerLevelManager::GetCurrentLevel() == 1);
    CHECK(Roster().GetEquipedUnitKeyList() == std::vector{3, 1, 2, 4, 5});
}

namespace {
struct OldUnit {
    static void Describe(Description& old) {
        old.Fields<&OldUnit::uniqueId, &OldUnit::unitCardAmount, &OldUnit::level>();
    }
    int uniqueId, unitCardAmount, level;
};
}

TEST_CASE("units and deck of an older version are taken over, and their levels earn experience once") {
    TestGame game(Player(1));
    SaveStore::Save("UnitSaveDataKey", std::vector<OldUnit>{{1, 7, 3}, {7, 0, 7}, {19, 0, 4}, {555, 0, 9}});
    SaveStore::Save("EquipedUnitDataListKey", std::vector{7, 555, 1});
    Roster().SetEquipedIdList({Comeback});
    for (int start = 0; start < 2; ++start) {
        game.Restart();
        CHECK(LevelOf(Plinker) == 3);
        CHECK(Roster().GetCardNumber(Plinker) == 7);
        CHECK(Roster().IsUnlocked(LogJam));
        CHECK(!Roster().IsUnlocked(ChangeOfHeart));
        // Not for the locked one, nor for the levels that a tower came with.
        CHECK(Saved<CloudPlayerLevelData>().Exp == 5 + 10 + 30);
        CHECK(!SaveStore::Exists("UnitSaveDataKey"));
    }
    CHECK(Roster().GetEquipedUnitKeyList() == std::vector{Comeback, LogJam, Plinker, BigHello, Triplet});
}

TEST_CASE("levels of an older version are converted once") {
    TestGame game(Player());
    ConfigManager::GetConfig<HeroLevelConversionConfigTable>()->ParseConfigure("10,4\n30,12");
    ConfigManager::GetConfig<ChapterConversionConfigTable>()->ParseConfigure("4,2");
    CloudUnitData& units = Saved<CloudUnitData>();
    units.CloudUnitDataConfigList[Plinker].Level = 45;
    units.CloudUnitDataConfigList[BigHello].Level = 10;
    units.CloudUnitDataConfigList[LogJam].Level = 30;  // locked
    SaveStore::Save(SavedRun::BoardKey, 1);
    units.CheckLevel();
    CHECK(std::vector{LevelOf(Plinker), LevelOf(BigHello), LevelOf(Comeback), LevelOf(LogJam)} ==
          std::vector{12, 4, 1, 30});
    CHECK(units.GetLevelChangeRecords().Count() == 2);
    CHECK(std::pair(units.PreviousChapterIndex, units.CurrentChapterIndex) == std::pair(4, 2));
    CHECK(!SaveStore::Exists(SavedRun::BoardKey));
    units.CheckLevel();
    CHECK(LevelOf(Plinker) == 12);
}

TEST_CASE("a line's cost takes a larger step every ten levels") {
    const UnitUpgradeInfo line{.isResourceType = true, .baseAmount = 100, .perLevelIncreaseAmount = 10};
    for (const auto& [level, cost] : {std::pair{1, 5}, {2, 110}, {10, 190}, {11, 225}, {12, 260}})
        CHECK(line.GetUpgradeAmount(level) == cost);
}
