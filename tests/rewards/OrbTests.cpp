#include "Books.h"
#include "battle/GameManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "lobby/screens/HomePopupQueue.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/screens/orbs/ExpOrbLobbyItem.h"
#include "rewards/screens/orbs/ExperienceOrbInLobby.h"
#include "rewards/screens/orbs/ExperienceOrbRewardDialog.h"
#include "save/backend/sync/NakamaStorage.h"
#include "ui/Touch.h"

constexpr const char* Others = " 11 11 11 11 13 11 11 9 11 11 11 11 11 11 11 11 12 20";

static ExperienceOrbManager& Orbs() { return ExperienceOrbManager::Instance(); }

// The pool, then what each box still needs, or "open". The first two boxes of chapter 3 take 10 each.
static std::string Row() {
    std::string text = Text(Orbs().GetExperienceOrbCount(), ":");
    for (const ExpOrbBoxData& box : Orbs().GetExpOrbData().ExpOrbBoxDataList)
        text += box.GetReward ? " open" : Text(" ", box.NeedCount());
    return text;
}

static void Fill(int orbs) {
    Orbs().AddExp(orbs);
    Orbs().Pour();
}

static void OpenAll() {
    Fill(Orbs().GetNeedCount());
    for (const ExpOrbBoxData& box : Orbs().GetExpOrbData().ExpOrbBoxDataList) Orbs().OpenBox(box.Index);
}

TEST_CASE("orbs fill one box after another; a new day brings new boxes and keeps the orbs that found no room") {
    TestGame game(InLobby());
    Fill(13);
    CHECK(Row() == Text("0: 0 7", Others));
    CHECK(!Orbs().OpenBox(1));
    CHECK(Orbs().OpenBox(0));
    CHECK(!Orbs().OpenBox(0));
    Fill(220);
    game.Restart(TestGame::Hour);
    CHECK(Row() == "5: open 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0");
    game.Restart(TestGame::Day);
    game.Run(5);
    CHECK(Row() == Text("0: 5 10", Others));
}

TEST_CASE("all of the day's boxes lie within reach in the lobby") {
    TestGame game(InLobby());
    REQUIRE(game.RunUntil([] { return !HomePopupQueue::Instance()->IsQueueRunning(); }));
    const auto boxes = Scenes::Active()->Object().GetAllInChildren<ExpOrbLobbyItem>();
    CHECK(boxes.size() == Orbs().GetExpOrbData().ExpOrbBoxDataList.size());
    for (const Ref<ExpOrbLobbyItem>& box : boxes) CHECK(Interface::IsUncovered(box->Object()));
}

TEST_CASE("a run that goes on doesn't bring again what home has poured of it") {
    TestGame game(InLobby());
    Fill(3);
    Orbs().InitGameData(3);
    CHECK(Row() == Text("0: 7 10", Others));
}

TEST_CASE("boxes open once a day, however the clock is turned") {
    TestGame game({.chapter = 4});
    const struct {
        double daysAway;
        bool isNewDay;
    } visits[] = {{0, true}, {-1, false}, {1, false}, {364, true}, {-364, false}, {1, true}};
    for (const auto& [daysAway, isNewDay] : visits) {
        CAPTURE(daysAway);
        game.Restart(daysAway * TestGame::Day);
        Fill(1000);
        CHECK(Orbs().OpenBox(0).has_value() == isNewDay);
        OpenAll();
    }
}

TEST_CASE("chapters beyond the table have boxes, too") {
    TestGame game({.chapter = 40});
    CHECK(Row() == Text("0: 10 10", Others));
}

TEST_CASE("waves drop orbs while a box is left, and they are poured when the player comes home") {
    TestGame game(InLobby());
    game.Open("Battle");
    Orbs().SpawnExperienceOrb(Scenes::Active()->Object(), false);
    Orbs().SpawnExperienceOrb(Scenes::Active()->Object(), true);
    const Books books;
    GameManager::Instance()->OnGameEnd(true);
    CHECK(game.Shows("+4"));
    game.Run(0.5f);
    game.Tap("Tap to continue");
    game.WaitForScene();
    CHECK(game.RunUntil([] { return Row() == Text("0: 6 10", Others); }, 5));
    CHECK(books.Gained().IsEmpty());

    OpenAll();
    Orbs().SpawnExperienceOrb(Scenes::Active()->Object(), true);
    CHECK(Orbs().AreAllBoxesOpened());
    CHECK(Orbs().GetExperienceOrbCount() == 0);
}

TEST_CASE("when all boxes are open the lobby counts down to new ones") {
    Opening opening = InLobby();
    opening.clock = {2027, 1, 6, 22};
    TestGame game(opening);
    OpenAll();
    game.Pass(2 * TestGame::Hour - 60);
    CHECK(game.Shows("New boxes in 00:00:58"));
    game.Pass(70);
    game.Run(1);
    CHECK(Row() == Text("0: 10 10", Others));
    CHECK(game.Shows("11"));
}

TEST_CASE("a box's rewards are on the disk with its mark before the first knock, and its summary shows them") {
    TestGame game(InLobby());
    Orbs().AddExp(10);
    const Books books;
    const auto* box = ExperienceOrbInLobby::Instance()->Object().GetInChildren<ExpOrbLobbyItem>();
    game.Tap(box->GetClickTargetRect().Object());  // before the orbs are poured
    const RewardDicts granted = books.Gained();
    const int gold = ResourceManager::GetRemainingAmount(ResourceType::Coin_Gold);
    CHECK(CardsIn(granted) > 0);
    CHECK(NakamaStorage::ReadFromLocal("CloudResourcesData").find(Text("\"1\":", gold)) != std::string::npos);

    for (int knock = 0; knock < ExperienceOrbRewardDialog::MaxClickTimes; ++knock) game.Tap("Touch");
    CHECK(game.Shows(Text("x", gold)));
    game.Tap("Skip");
    CHECK(game.Shows("Collect"));
    CHECK(Written(ShownOn("")) == Written(granted));
    game.Restart();
    CHECK(Written(books.Gained()) == Written(granted));
    CHECK(Row() == Text("0: open 10", Others));
}

TEST_CASE("a box's rarity follows its weights, and four knocks always lead to it") {
    World world;
    ChapteBoxConfig box{.Rarity = 2};
    CHECK(ExperienceOrbManager::UpdateRarity(box) == 2);
    for (const auto& [rarity, weight] : {std::pair{4, 10}, {2, 70}, {5, 0}, {3, 20}}) box.RarityWeight[rarity] = weight;
    constexpr int Draws = 5000;
    std::map<int, int> drawn;
    for (int i = 0; i < Draws; ++i) ++drawn[ExperienceOrbManager::UpdateRarity(box)];
    for (const auto& [rarity, weight] : box.RarityWeight) CHECK(std::abs(drawn[rarity] * 100 / Draws - weight) <= 2);
    CHECK(drawn[5] == 0);

    for (int trial = 0; trial < 500; ++trial) {
        int missing = trial % 5;
        for (int left = 4; left > 0; --left) missing -= ExperienceOrbRewardDialog::DoesKnockRaise(missing, left);
        REQUIRE(missing == 0);
    }
}

TEST_CASE("whoever waits for the pouring is told, also when another is asked for meanwhile") {
    TestGame game(InLobby());
    Tracked waiter;
    int told = 0;
    ExperienceOrbInLobby::Instance()->ExpOrbBoxAnimation({&waiter, [&told] { ++told; }});
    Orbs().AddExp(30);
    game.Run(2);
    CHECK(told == 0);
    game.Run(4);
    CHECK(told == 1);
}
