/*
 * Plays the lobby through TestGame: each test starts a game from a given chapter, stage, save or
 * preferences, then taps texts and names and checks what is shown. Much of it turns on
 * HomePopupQueue, which runs popups one after another and holds back Play until it's empty.
 * Listener writes down events and callbacks in order, so a test can compare the whole course as
 * one text. The game's managers are reached through their Instance methods and are changed
 * directly where a test needs a special state.
 */
#include "TestGame.h"
#include "battle/GameManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/BaseHPDataManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "battle/campaign/SavedRun.h"
#include "config/ConfigManager.h"
#include "config/tables/ChestTables.h"
#include "lobby/screens/FeatureUnlockManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "lobby/screens/LobbyManager.h"
#include "lobby/screens/TabButton.h"
#include "lobby/screens/TabController.h"
#include "lobby/screens/UINewFeatureUnlockAnimation.h"
#include "rewards/ResourceManager.h"
#include "roster/UnitDataManager.h"
#include "store/Preferences.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

namespace {
bool IsQuiet() { return !HomePopupQueue::Instance()->IsQueueRunning(); }

struct Listener : Tracked {
    // The flag is the value given when the listener was added, so one method serves both events.
    void Hear(TabType tab, bool isSelected) { heard += Text(isSelected ? "+" : "-", ToNode(tab).text); }
    Callback<> Says(std::string word) {
        return {this, [this, word] { heard += word; }};
    }
    std::string heard;
};

// Goes by the plate that is visible on the button, not by what the controller believes, so two lit
// tabs would show up here.
std::vector<TabType> SelectedTabs() {
    std::vector<TabType> selected;
    for (const Tab& tab : TabController::instance->Tabs)
        if (tab.tabButton->Object().FindChild("Plate")->IsActive()) selected.push_back(tab.tabType);
    return selected;
}
}

TEST_CASE("one tab is selected at a time, in every lobby anew") {
    TestGame game({.chapter = 1});
    game.Open("Lobby");
    CHECK(SelectedTabs() == std::vector{TabType::Battle});
    Listener listener;
    TabEventManager::OnTabSelected.Add<&Listener::Hear>(&listener, true);
    TabEventManager::OnTabUnselected.Add<&Listener::Hear>(&listener, false);
    // The second tap on the shop and the tap on the lock change nothing, so only one change is
    // heard, with the old tab let go before the new one is taken.
    for (const char* tab : {"BattleTab", "ShopTab", "ShopTab", "Lock"}) {
        game.Tap(tab);
        game.Run(0.3f);
    }
    CHECK(listener.heard == "-Battle+Shop");
    CHECK(SelectedTabs() == std::vector{TabType::Shop});
    CHECK_FALSE(game.Shows("Play", 0));
    CHECK(game.Shows("Opens at your level 3"));
}

TEST_CASE("Play waits for the queue, whose steps can neither be skipped nor get stuck by an error") {
    TestGame game({.chapter = 2});
    REQUIRE(game.RunUntil(IsQuiet));
    HomePopupQueue& queue = *HomePopupQueue::Instance();
    Listener listener;
    // The steps store their callbacks here instead of calling them, which keeps the queue at that
    // step until the test calls them.
    Callback<> first, last;
    queue.StartLobbyQueue({&listener, [&](Callback<> done) { first = done; }});
    // This step throws and never says it's done. The queue has to log the error and go on to the
    // third step by itself.
    queue.Enqueue({&listener, [](Callback<>) { throw std::runtime_error("broken step"); }});
    queue.Enqueue({&listener, [&](Callback<> done) { last = done; }});
    game.ExpectError("broken step");
    game.Tap("Play");
    game.Run(2);
    // The first step is still open, so the tap on Play has no effect, even after two seconds.
    CHECK(game.SceneName() == "Lobby");

    first();
    REQUIRE(game.RunUntil([&] { return bool(last); }));
    // A callback called twice must not end a later step: the queue is still waiting for the last
    // one.
    first();
    CHECK(queue.IsQueueRunning());
    game.Tap("Play");
    game.Run(1);
    CHECK(game.SceneName() == "Lobby");
    last();
    game.Run(1);
    CHECK(game.SceneName() == "Lobby");  // a tap that came too early is forgotten
    game.Tap("Play");
    CHECK(game.RunUntil([&] { return game.SceneName() == "Battle"; }, 5));
}

TEST_CASE("Play tells of an unfinished battle that can be carried on") {
    // The game stands at chapter 2, stage 1. Only a record of that very stage with no refusal to
    // resume is offered; one at stage 0 or one marked as not resumable isn't.
    const std::pair<const char*, bool> records[]{{R"({"chapterIndex": 2, "stageIndex": 1})", true},
                                                 {R"({"chapterIndex": 2, "stageIndex": 0})", false},
                                                 {R"({"canResume": false})", false}};
    for (const auto& [record, isWaiting] : records) {
        CAPTURE(std::string(record));
        TestGame game(
            {.chapter = 2, .stage = 1, .stored = {{SavedRun::BoardKey, "[]"}, {SavedRun::SessionKey, record}}});
        CHECK(game.Shows("Unfinished battle", 1) == isWaiting);
    }
}

TEST_CASE("who wins his first battle is asked whether he likes the game, once") {
    for (const bool wasAsked : {false, true}) {
        Opening opening{.chapter = 1};
        // The mark that the question was asked before is put into the preferences, so the same win
        // must then pass without it.
        if (wasAsked) opening.preferences["publisher.rater_shown"] = 1;
        TestGame game(opening);
        game.Open("Battle");
        // The battle has to be under way before its end can be reported.
        REQUIRE(game.RunUntil([] { return GameManager::IsInState(GameState::Shop); }));
        GameManager::Instance()->OnGameEnd(true);
        // Reads as: shown if it wasn't asked before, and not shown if it was.
        CHECK(game.Shows("Having fun?", 4) != wasAsked);
    }
}

TEST_CASE("features that open together are announced one after another, once") {
    // Level 9 is enough for both features, and the zeros mark them as not yet announced.
    TestGame game({.chapter = 9,
                   .save = {{"CloudPlayerLevelData", R"({"pl_lv": 9})"}},
                   .preferences = {{"ui lock idBattlePass", 0}, {"ui lock idFund", 0}}});
    FeatureUnlockManager& features = *LobbyManager::Instance()->FeatureUnlockManager;
    Listener listener;
    CHECK(game.Shows("Battle Pass"));
    // Called while the first announcement is already on screen. It must neither start a second one
    // nor report "done" too early.
    features.Initialize(listener.Says("done"));
    // The feature counts as unlocked only once its announcement is tapped away, which also stores
    // the 1 checked below.
    CHECK_FALSE(features.IsUnlocked(FeatureUnlockType::BattlePass));
    game.Tap("Tap to continue");
    CHECK(game.Shows("Chapter Fund"));
    CHECK(Preferences::GetInt("ui lock idBattlePass") == 1);
    CHECK(listener.heard == "");
    game.Tap("Tap to continue");
    CHECK(game.RunUntil(IsQuiet));
    CHECK(listener.heard == "done");

    // The stored marks survive the restart, so the queue empties with no tap at all.
    game.Restart();
    CHECK(game.RunUntil(IsQuiet, 3));
}

TEST_CASE("an announcement that can't be shown counts as confirmed") {
    TestGame game({.chapter = 2});
    Listener listener;
    game.ExpectError("Show target is null");
    // Without a target nothing can be shown or tapped, so the callback comes at once, or whoever
    // waits for it would wait for ever.
    UINewFeatureUnlockAnimation::Instance()->Show(nullptr, "Anything", listener.Says("confirmed"));
    CHECK(listener.heard == "confirmed");
}

TEST_CASE("without a player level, a feature opens at its place, or there after defeats") {
    TestGame game({.chapter = 3, .stage = 2});
    struct Case {
        int chapter, stage, attempts, defeats;
        bool wantsSecondDay, isMet;
    };
    // The player stands at chapter 3, stage 2. Places before that are met whatever the attempts
    // say, places after it never, even with 9 defeats. At the very place the defeats must reach
    // the attempts: 1 of 2 isn't enough, 2 of 2 is. The last case asks for a second day, which
    // fails although chapter 1 is long past.
    for (const Case& test : {Case{2, 4, 9, 0, false, true},
                             {4, 0, 0, 0, false, false},
                             {3, 1, 9, 0, false, true},
                             {3, 2, 2, 1, false, false},
                             {3, 2, 2, 2, false, true},
                             {3, 3, 0, 9, false, false},
                             {1, 0, 0, 0, true, false}}) {
        CAPTURE(Text(test.chapter, "/", test.stage, " after ", test.defeats));
        FeatureUnlockConditionData condition;
        condition.ChapterIndex = test.chapter;
        condition.StageIndex = test.stage;
        condition.AttemptCount = test.attempts;
        condition.CheckSecondDay = test.wantsSecondDay;
        // Defeats are counted by the manager, not by the condition, so each case sets them anew.
        APSManager::Instance()->FailCount = test.defeats;
        CHECK(condition.IsConditionMet() == test.isMet);
    }
}

TEST_CASE("new chapters bring their towers in one celebration, and fill the deck") {
    // The last chapter celebrated is 1 and the player is at 4, so several chapters' towers are due
    // together. One tap on Collect must settle them all and store the 4.
    TestGame game({.chapter = 4, .preferences = {{"qj_last_saved_chapter", 1}}});
    const UnitDataManager& roster = *UnitDataManager::Instance();
    CHECK(game.Shows("Chapter cleared!"));
    CHECK(roster.GetEquipedUnitDataList().size() == UnitDataManager::DeckSize);
    // More towers are unlocked than the deck has places, so filling it must stop at DeckSize.
    CHECK(roster.GetUnlockedUnits().size() > UnitDataManager::DeckSize);
    CHECK_FALSE(IsQuiet());
    game.Tap("Collect");
    CHECK(game.RunUntil(IsQuiet));
    CHECK(Preferences::GetInt("qj_last_saved_chapter") == 4);

    // A single new card outside a chapter change gets a celebration of its own.
    UnitDataManager::Instance()->AddUnitCard(27, 1);
    CHECK(game.Shows("What a find!"));
    CHECK(game.Shows(roster.GetUnitData(27)->DisplayName()));
}

TEST_CASE("the wall's readout follows the gold") {
    TestGame game({.chapter = 2});
    SceneObject& canvas = TabController::instance->Object();
    // The price is set before the readout is made, so that 50 gold decide whether the button
    // works.
    BaseHPDataManager::Instance()->CurrentCost = 50;
    SceneObject& readout = Content::Get<TemplateFile>("lobby/home/WallUpgrade")->Make(canvas);
    const Button& buy = *readout.GetInChildren<Button>();
    CHECK(game.Shows("100>110"));
    CHECK_FALSE(buy.IsInteractable());
    ResourceManager::AddResource(ResourceType::Coin_Gold, 50, Transaction::PlacementType::task);
    // No frame is run after the gold is added: the button has to follow the change at once.
    CHECK(buy.IsInteractable());
}

TEST_CASE("the track shows what the next stage pays only while there are no chapter boxes") {
    TestGame game({.chapter = 2, .stage = 3});
    // Stages are counted from 0 inside and from 1 on screen, so stage 3 shows as the fourth.
    CHECK(game.Shows("Stage 4 / 4"));
    CHECK_FALSE(game.Shows("Rewards", 0));
    // Turned off in the loaded table, which the lobby reads when it's opened anew on the next
    // line.
    ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;
    game.Open("Lobby");
    game.Tap("Rewards");
    CHECK(game.Shows("Stage rewards"));
    CHECK(game.Shows("x15"));  // a boss's gems
}
