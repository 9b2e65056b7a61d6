/*
 * Drives the package offers from the events that bring them up to the goods they pay. Most tests
 * write a few table rows, let the manager read them, raise an event through the trigger system and
 * compare the ids of the active packages, as in "2 1", where the order counts. Both managers are
 * singletons, so a test makes its TestGame first and changes tables or raises events after that. A
 * Books object is made just before the purchases it is to witness, since it sums up what has
 * changed since then.
 */
#include "Shopper.h"
#include "config/tables/ProgressTables.h"
#include "shop/FundManager.h"
#include "shop/PackageSystemManager.h"
#include "shop/PackageTriggerSystem.h"

static PackageSystemManager& Packages() { return PackageSystemManager::Instance(); }
static PackageTriggerSystem& Triggers() { return PackageTriggerSystem::Instance(); }

// Keeps the order of the list, so a comparison with "2 1" checks the ranking too. No packages give
// an empty string.
static std::string Ids(const PackageSystemManager::Packages& packages) {
    std::string ids;
    for (const PackageRuntimeData* package : packages) ids += Text(ids.empty() ? "" : " ", package->Config.Id);
    return ids;
}
static std::string Active() { return Ids(Packages().GetActivePackages()); }

// Rows from PackageTriggers to DisplayParam2, numbered from 1. Each gives 10 gold.
static void UsePackages(std::initializer_list<const char*> rows) {
    std::string table;
    int id = 0;
    for (const char* row : rows)
        table += Text(++id, ",,0,3,0,1:10,", row, ",0,0,Package.Gold.Name,Package.Gold.Description,icons/gold,0,,",
                      "shop/packages/ResourceBox,shop/packages/ResourceItem,,,\n");
    // Init() has to follow the parse, so that the manager starts from these rows and not from the
    // table before them.
    ConfigManager::GetConfig<PackageConfigTable>()->ParseConfigure(table);
    Packages().Init();
}

TEST_CASE("a package comes up only for its own event, and only when all its conditions hold") {
    TestGame game({.chapter = 2});
    SetBalance(Gems, 40);
    ResourceManager::AddResource(Gold, 70, ForTask);
    ResourceManager::SubtractResource(Gold, 20, ForTask);
    // A single number is a lower bound: 313,3 fails for 2 and holds for 9. For 313 a pair is a
    // range without its upper end, so 3|5 takes 4 but not 5, while for 314 it is a list, so 7|9
    // takes 7 but not 8. The 312 rows fit the 40 gems set above and ignore the 99 passed in. An
    // empty parameter is never met.
    const struct {
        const char* condition;
        int param;
        bool isMet;
    } cases[] = {{"313,3", 2, false},    {"313,3", 9, true},     {"313,3|5", 4, true},  {"313,3|5", 5, false},
                 {"314,7|9", 7, true},   {"314,7|9", 8, false},  {"312,0|50", 0, true}, {"312,50", 99, false},
                 {"301,2|3", 0, true},   {"317,3", 9, false},    {"302,1", 0, true},    {"307,1", 0, false},
                 {"309,20|21", 0, true}, {"311,70|71", 0, true}, {"308,1", 0, false},   {"315,0", 0, false},
                 {"313,", 9, false}};
    for (const auto& [condition, param, isMet] : cases) {
        INFO(std::string(condition));
        ConfigManager::GetConfig<PackageTriggerConfigTable>()->ParseConfigure(Text("1,", condition, ",\n2,301,0,\n"));
        // Trigger 2 holds in this setup, so trigger 1, the condition under test, decides the
        // result.
        CHECK(PackageTriggerSystem::AreAllTriggersMet({.PackageTriggers = {{2}, {1}}}, param) == isMet);
    }
    // Trigger 3 has no row, and an unknown trigger counts as not met.
    CHECK(!PackageTriggerSystem::AreAllTriggersMet({.PackageTriggers = {{2}, {3}}}, 0));

    // The leading 2 names trigger 2, which is still in the table from the last pass of the loop
    // and holds. The three packages differ just in their event: 203 for too little gold, 204 for
    // too few gems, 202 for an upgraded card.
    UsePackages({"2,203,0,0,0,0,0,,1,1,1,3,0", "2,204,0,0,0,0,0,,1,1,1,3,0", "2,202,0,0,0,0,0,,1,1,1,3,0"});
    Triggers().OnResourceShortage(ResourceType::Key_Small);
    CHECK(Active() == "");
    Triggers().OnResourceShortage(Gems);
    CHECK(Active() == "2");
    UnitDataManager::Instance()->UpgradeUnitCard(*UnitDataManager::Instance()->GetUnitData(1));
    CHECK(Active() == "2 3");
    // From here on no new package may come up, but those that are on stay.
    ConfigManager::GetConfig<PackageConst>()->PackageUnlock = -1;
    Triggers().OnResourceShortage(Gold);
    CHECK(Active() == "2 3");
}

TEST_CASE("packages sink with time, end, and wait for their own cooldown and their group's, also over restarts") {
    TestGame game({.chapter = 2});
    const auto rows = {"5,205,100,10,0,0,0,0:30|7:24,4,1,1,3,0", "5,205,75,0,0,0,0,,5,2,1,3,0",
                       "5,203,0,0,0,0,0,7:0,1,1,1,3,0"};
    UsePackages(rows);
    Triggers().OnWinBattle();
    // Package 1 starts at 100 and sinks by 10 for each full hour, package 2 stays at 75. After 2.9
    // hours it is 80 to 75, after 3 hours 70 to 75, and they change places.
    game.Pass(2.9 * TestGame::Hour);
    CHECK(Active() == "1 2");
    game.Pass(0.1 * TestGame::Hour);
    CHECK(Active() == "2 1");

    const Books books;
    CHECK(Packages().Purchase(2));
    CHECK(!Packages().Purchase(2));
    game.Restart(TestGame::Hour);
    UsePackages(rows);
    CHECK(!Packages().Purchase(1));  // its four hours are over
    CHECK(Summed(books.Gained()) == "1:10");

    // Four hours have gone by since package 1 came up. At 23.9 hours nothing may come, at 24 the
    // wait of group 7 is over for package 3, and at 30 package 1's own wait is over. Both waits
    // count from its start, not from its end.
    for (const auto& [hours, active] : {std::pair{19.9, ""}, {0.1, "3"}, {5.9, "3"}, {0.1, "1 3"}}) {
        game.Pass(hours * TestGame::Hour);
        Triggers().OnResourceShortage(Gold);
        Triggers().OnWinBattle();
        CHECK(Active() == active);
    }
}

TEST_CASE("boxes open one after another by priority; a chain goes on when its package is sold out") {
    TestGame game({.chapter = 2});
    UsePackages({"5,205,90,0,1,3,0,,1,1,2,1,0", "5,205,120,0,0,0,0,,1,1,1,1,0", "5,205,99,0,1,0,1,0:99,1,1,1,1,0"});
    const Books books;
    Triggers().OnWinBattle();
    CHECK(Active() == "2 1");
    // The first round takes package 2. The second takes package 1 once, and as it can be had
    // twice, it stays.
    for (const char* active : {"1", "1"}) {
        game.Tap("FREE");
        game.Tap("Collect");
        CHECK(Active() == active);
        game.Run(0.3f);
    }
    CHECK(game.Hides("Sofa Gold"));
    // This second purchase sells package 1 out, and package 3 follows without another victory. Its
    // box waits until the reward has been collected.
    Packages().Purchase(1);
    CHECK(Active() == "3");
    game.Tap("Collect");
    CHECK(game.Shows("Sofa Gold"));

    game.Pass(TestGame::Hour);
    CHECK(game.Hides("Sofa Gold"));
    CHECK(Summed(books.Gained()) == "1:30");
}

TEST_CASE("a package without conditions is on from the start; the best one is pushed, and only so often") {
    TestGame game({.chapter = 2});
    UsePackages({",0,10,0,0,0,0,,0,0,0,2,1", ",0,20,0,0,0,0,,0,0,0,2,2"});
    // Package 2 has the higher priority and may be pushed twice, package 1 once, and then nothing
    // is left to push.
    for (const char* pushed : {"2", "2", "1", ""}) CHECK(Ids(Packages().GetLoginPushPackages()) == pushed);
    // A duration of 0 means that the package has no end.
    game.Pass(400 * TestGame::Day);
    CHECK(Active() == "2 1");
}

static void TurnFund(bool isOn) {
    FundData::Instance().SetRemoteFund({isOn});
    FundManager::Instance().UpdateRemoteData();
}

TEST_CASE("the lesson of a feature that is switched off holds back no package, and still waits for the feature") {
    const struct {
        const char* lesson;
        void (*turn)(bool isOn);
    } features[] = {
        {"1", [](bool isOn) { ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = isOn; }},
        {"5", TurnFund},
        {"6", TurnFund},
        {"8",
         [](bool isOn) {
             const char* gate = isOn ? "3,3,lobby/unlocks/Artifact,\n" : "3,0,lobby/unlocks/Artifact,\n";
             ConfigManager::GetConfig<FunctionUnlockConfigTable>()->ParseConfigure(gate);
         }},
    };
    for (const auto& [lesson, turn] : features) {
        INFO(std::string(lesson));
        std::string taught;
        // Marks the other seven lessons as taught, so the one under test alone can hold the
        // package back.
        for (const char* other : {"1", "2", "3", "4", "5", "6", "7", "8"})
            if (std::string_view(other) != lesson) taught += Text(taught.empty() ? "" : ",", '"', other, "\": true");
        TestGame game({.chapter = 2, .save = {{"CloudTutorialData", Text(R"({"tutorial_d": {)", taught, "}}")}}});
        turn(false);
        UsePackages({",0,10,0,0,0,0,,0,0,0,2,4"});  // pushed up to four times
        game.Open("Lobby");
        CHECK(game.Shows("Sofa Gold"));
        // The guide has to be pending as soon as the feature is on, without a new visit to the
        // lobby.
        turn(true);
        CHECK(HomePopupQueue::HasPendingGuide());
    }
}

TEST_CASE("three defeats in a row bring comfort when the player comes home, once, and Play waits for it") {
    TestGame game({.chapter = 2});
    game.Open("Battle");
    Triggers().OnConsecutiveDefeat(2);
    CHECK(Active() == "");
    Triggers().OnConsecutiveDefeat(3);
    CHECK(!game.Shows("Chin Up Chest", 0.3f));
    game.Open("Lobby");
    // The player leaves for the shop at once. That visit must not use up the box, which has to
    // come on the next one.
    OpenShop(game);
    CHECK(game.RunUntil([] { return !HomePopupQueue::Instance()->IsQueueRunning(); }, 5));
    game.Open("Lobby");
    CHECK(game.Shows("Chin Up Chest"));
    CHECK(HomePopupQueue::Instance()->IsQueueRunning());
    game.Tap("Close");
    CHECK(game.RunUntil([] { return !HomePopupQueue::Instance()->IsQueueRunning(); }, 2));

    game.Restart(TestGame::Hour);
    CHECK(!game.Shows("Chin Up Chest", 2));
    OpenShop(game);
    game.Tap("Packages");
    CHECK(game.Shows("Taken 0/1"));
    // With the hour of the restart this makes twelve, and the offer is over.
    game.Pass(11 * TestGame::Hour);
    CHECK(game.Shows("No packages right now"));
}

TEST_CASE("a package that comes up again outlives the entry that it had on the shop's page before") {
    TestGame game({.chapter = 4});
    for (const double hoursLater : {0, 125}) {
        game.Tap("BattleTab");
        game.Pass(hoursLater * TestGame::Hour);  // it ends, and may come again
        Triggers().OnResourceShortage(Gold);
        REQUIRE(game.Shows("Close"));
        game.Tap("Close");
        OpenShop(game);
        game.Tap("Packages");
        // Gives the page time to update, in which an entry left from the first round could end the
        // new package.
        game.Run(0.5f);
        CHECK(Active() == "4");
    }
}

TEST_CASE("a bundle's small packages are taken one by one and once; the whole of it ends the offer") {
    TestGame game({.chapter = 4});
    const auto useBundle = [] {
        // Rows 11 to 14 belong to bundle 2, row 21 to bundle 3. Row 11 is the whole bundle, so it
        // can't be taken as a small package.
        ConfigManager::GetConfig<PackageBlundleConfigTable>()->ParseConfigure(
            "11,,0,1:200,1,2,0\n12,,0,1:100,0,2,0\n13,,0,3:5,0,2,0\n14,,0,8:3:4,0,2,0\n21,,0,3:9,0,3,0\n");
    };
    useBundle();
    Triggers().OnWinBattle();
    const Books books;
    CHECK(Packages().PurchaseBundleItem(9, 13));
    for (const int notToBeHad : {13, 11, 21}) CHECK(!Packages().PurchaseBundleItem(9, notToBeHad));
    game.Restart();
    useBundle();
    game.Tap("FirstPackage");
    game.Tap("TakeSmall");
    CHECK(Summed(books.Gained()) == "1:100 3:5");
    game.Tap("Collect");
    // The whole adds its 200 gold to the 100 of item 12, and the offer ends although item 14 was
    // never taken.
    game.Tap("Take the bundle");
    CHECK(Summed(books.Gained()) == "1:300 3:5");
    CHECK(!Named("FirstPackage").IsActive());
    Triggers().OnWinBattle();
    CHECK(Active() == "");
}
