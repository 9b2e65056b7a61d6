#include "Player.h"
#include <set>

TEST_CASE("every draw by rarity deals exactly its cards, to few enough units that the player has") {
    TestGame game(Player());
    for (const int chapter : {0, 3, 99}) {
        Roster().UnlockUnitDataByChapter(chapter);
        for (const int total : {1, 2, 3, 5, 7, 20, 101})
            for (const int kinds : {1, 2, 4, 9, 30})
                for (int round = 0; round < 5; ++round) {
                    std::set<int> units;
                    int sum = 0;
                    const auto draw = Roster().GetUnlockedUnitsByRarity({.totalAmount = total}, kinds);
                    for (const auto& [unit, amount] : draw) {
                        REQUIRE(amount > 0);
                        REQUIRE(Roster().IsUnlocked(unit->ConfigId));
                        REQUIRE(units.insert(unit->ConfigId).second);
                        sum += amount;
                    }
                    REQUIRE(sum == total);
                    REQUIRE(std::ssize(draw) <= kinds);
                }
    }
}

TEST_CASE("rarities get the shares of their table, and two in five kinds come from outside the deck") {
    TestGame game(Player());
    Roster().UnlockUnitDataByChapter(99);
    const RarityChanceData table{1000, {{RarityType::Common, 60}, {RarityType::Epic, 30}, {RarityType::Mythic, 10}}};
    std::map<RarityType, int> cards;
    for (const auto& [unit, amount] : Roster().GetUnlockedUnitsByRarity(table, 20)) cards[unit->rarityType] += amount;
    CHECK(cards ==
          std::map<RarityType, int>{{RarityType::Common, 670}, {RarityType::Epic, 330}});  // he has no mythic one

    const auto commons = Roster().GetUnlockedUnitsByRarity({9, {{RarityType::Common, 100}}}, 3);
    REQUIRE(commons.size() == 3);
    CHECK(std::ranges::count_if(commons, [](const UnitRewardData& entry) {
              return Roster().IsUnitEquiped(entry.unitData->ConfigId);
          }) == 2);
}

TEST_CASE("a pool deals equal shares to unlocked units, and nothing of a rarity that the player hasn't") {
    TestGame game(Player());
    const auto cards = Roster().GetUnitCards({{RarityType::Common, 10, 3},
                                              {RarityType::Rare, 10, 3},
                                              {RarityType::Rare, 2, 1},
                                              {RarityType::Eternal, 5, 1}});
    std::map<int, int> dealt(cards.begin(), cards.end());
    CHECK(dealt == std::map<int, int>{{Plinker, 3}, {BigHello, 3}, {Comeback, 3}, {Triplet, 12}});
}

TEST_CASE("the chest's guarantee unlocks the unit that it picks; what is answered is what was granted") {
    TestGame game(Player());
    CHECK(Roster().GetUnitByChestPityRewards(10000, false).newUnits.empty());
    for (auto& [id, unit] : Saved<CloudUnitData>().CloudUnitDataConfigList) unit.CardNumber = 0;

    const ChestPityDraw draw = Roster().GetUnitByChestPityRewards(10000, true);
    REQUIRE(draw.newUnits.size() == 1);
    CHECK(Unit(draw.newUnits[0]).rarityType == RarityType::Eternal);
    CHECK(Roster().IsUnlocked(draw.newUnits[0]));
    int held = 0;
    for (const auto& [id, amount] : draw.cards) {
        CHECK(Roster().GetCardNumber(id) == amount);
        held += amount;
    }
    CHECK(held == draw.total);
}
