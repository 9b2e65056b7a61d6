#include "Player.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "roster/screens/unit/UiUnitStatInfoPanel.h"
#include "store/SaveStore.h"
#include "ui/Widgets.h"

static std::vector<int> Shown(const UIDeckBuildingManager::Cards& cards, size_t most = 99) {
    std::vector<int> ids;
    for (const Ref<UiArmoryCardInfo>& card : cards)
        if (card->MyUnitData && ids.size() < most) ids.push_back(card->MyUnitData->ConfigId);
    return ids;
}

static UIDeckBuildingManager& Armory() { return *UIDeckBuildingManager::Instance(); }
static bool IsTabMarked() { return Scenes::Active()->Object().FindChild("Hud/TabBar/TowerTab/Badge")->IsActive(); }

TEST_CASE("a card offers its upgrade once the cards are there, and sells it once the gold is") {
    TestGame game(Player(8, 49));
    Roster().AddUnitCard(Plinker, 4);
    game.Tap("TowerTab");
    CHECK(game.Shows("4/5"));
    CHECK(game.Hides("UpgradeCard", 0));

    Roster().AddUnitCard(Plinker, 1);
    game.Tap("UpgradeCard");
    CHECK(LevelOf(Plinker) == 1);
    game.Tap("Close");  // he is offered gold
    game.Tap("BattleTab");
    CHECK(!IsTabMarked());
    ResourceManager::AddResource(ResourceType::Coin_Gold, 1, {});
    CHECK(IsTabMarked());

    game.Tap("TowerTab");
    game.Tap("UpgradeCard");
    CHECK(LevelOf(Plinker) == 2);
    CHECK(Gold() == 0);
    CHECK(game.Shows("0/10"));
    CHECK(game.Shows("+2.85"));  // the deck's power
}

TEST_CASE("the deck's page names the power that the next battle needs, but not where the campaign repeats") {
    TestGame game(Player());
    for (const auto& [chapter, isNamed] : {std::pair{1, false}, {9, true}, {10, false}}) {
        LevelProgressManager::Instance()->DebugSet(chapter, 0);
        game.Tap("TowerTab");
        CHECK(game.Shows("Wanted", 0) == isNamed);
        game.Tap("BattleTab");
    }
}

TEST_CASE("who lacks cards for a unit is led from its sheet to the shop's chests") {
    TestGame game(Player(3, 1000));
    game.Tap("TowerTab");
    game.Tap("Plinker");
    game.Tap("Plus");
    CHECK(game.Shows("OpenBig", 1));  // far down the shop's list
}

TEST_CASE("the sheet raises a unit to the cap and sells nothing there") {
    TestGame game(Player(14, 1'000'000));
    Roster().AddUnitCard(Scattergood, 1000);
    UiUnitStatInfoPanel::Instance()->ShowPanel(Unit(Scattergood));
    game.Tap("UpgradeOnce");
    CHECK(game.Shows("Level 2"));
    game.Tap("UpgradeAll");
    CHECK(game.Shows("Level 16"));
    CHECK(game.Shows("Level cap"));
    CHECK(game.Hides("UpgradeOnce", 0));
}

TEST_CASE("a locked unit's sheet says how it is won, and sells nothing") {
    TestGame game(Player(8, 1000));
    const std::pair<int, const char*> cases[] = {
        {NosyRocket, "Unlocks in chapter 4"}, {ChangeOfHeart, "Found in chests"}, {BottledThunder, "Won in events"}};
    for (const auto& [id, note] : cases) {
        UiUnitStatInfoPanel::Instance()->ShowPanel(Unit(id));
        CHECK(game.Shows(note));
        CHECK(game.Hides("UpgradeOnce", 0));
        CHECK(game.Hides("EquipUnit", 0));
    }
}

TEST_CASE("with a full deck the player picks who goes; any other card or tab calls it off") {
    TestGame game(Player());
    Unlock({LogJam, HotSauce});
    const auto equipLogJam = [&] {
        game.Tap("TowerTab");
        game.Tap("Log Jam");
        game.Tap("EquipUnit");
        REQUIRE(Armory().IsTryingToSwapCard());
    };
    for (const char* elsewhere : {"Hot Sauce", "BattleTab"}) {
        equipLogJam();
        game.Tap(elsewhere);
        CHECK(!Armory().IsTryingToSwapCard());
        CHECK(Roster().GetEquipedUnitKeyList() == std::vector{1, 3, 2, 4, 5});
    }

    equipLogJam();
    game.Tap("Comeback");
    CHECK(Shown(Armory().DeckCards()) == std::vector{1, LogJam, 2, 4, 5});
    CHECK(Shown(Armory().StorageCards(), 2) == std::vector{Comeback, HotSauce});
    game.Restart();
    CHECK(Roster().GetEquipedUnitKeyList() == std::vector{1, LogJam, 2, 4, 5});
}

TEST_CASE("free slots are filled when the lobby opens, and by the next unit that is equipped") {
    TestGame game(Player(8, 0,
                         {{"CloudUnitEquipData", R"({"ut_eq_d": [3]})"},
                          {"CloudUnitData", R"({"ut_d": {"1": {"unit_lv": 1}, "2": {"unit_lv": 1}}})"}}));
    CHECK(Roster().GetEquipedUnitKeyList() == std::vector{3, 4, 5});
    Unlock({LogJam});
    game.Tap("TowerTab");
    CHECK(game.Shows("3/5"));
    game.Tap("Log Jam");
    game.Tap("EquipUnit");
    CHECK(!Armory().IsTryingToSwapCard());
    CHECK(Shown(Armory().DeckCards()) == std::vector{3, 4, 5, LogJam});
}

TEST_CASE("nothing is equipped before the player has said what becomes of his unfinished run") {
    TestGame game(Player());
    Unlock({LogJam});
    SaveStore::Save(SavedRun::BoardKey, std::vector<int>{});
    SaveStore::Save(SavedRun::SessionKey, std::map<std::string, int>{});
    game.Tap("TowerTab");
    game.Tap("Log Jam");
    game.Tap("EquipUnit");
    CHECK(!Armory().IsTryingToSwapCard());
    game.Tap("KeepRun");
    CHECK(SavedRun::Exists());
    CHECK(!Armory().IsTryingToSwapCard());

    game.Tap("EquipUnit");
    game.Tap("GiveUpRun");
    CHECK(!SavedRun::Exists());
    CHECK(Armory().IsTryingToSwapCard());
}

TEST_CASE("the storage steps through its orders, unlocked units first, and remembers the last") {
    TestGame game(Player());
    Unlock({NosyRocket, LogJam, HotSauce});
    Saved<CloudUnitData>().CloudUnitDataConfigList[NosyRocket].Level = 2;
    for (const int id : {LogJam, HotSauce}) Saved<CloudUnitData>().CloudUnitDataConfigList[id].Level = 1;
    game.Tap("TowerTab");
    const std::pair<const char*, std::vector<int>> orders[] = {{"By rarity", {LogJam, HotSauce, NosyRocket}},
                                                               {"By damage", {NosyRocket, HotSauce, LogJam}},
                                                               {"By level", {NosyRocket, LogJam, HotSauce}},
                                                               {"By charge", {HotSauce, LogJam, NosyRocket}},
                                                               {"By rarity", {LogJam, HotSauce, NosyRocket}}};
    for (const auto& [label, first] : orders) {
        CHECK(Shown(Armory().StorageCards(), 3) == first);
        game.Tap(label);
    }
    game.Restart();
    game.Tap("TowerTab");
    CHECK(game.Shows("By damage"));
}
