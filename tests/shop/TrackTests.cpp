/*
 * Covers the two reward tracks that a player climbs: the battle pass, by experience, and the fund,
 * by chapters. A test starts from a save that puts the player at a chosen level, claims rewards by
 * tapping rows or by calling the manager, and compares the books. Claims, unlocked tracks and the
 * season live in the save, so tests restart the game to see that nothing is paid twice. Time is
 * moved up to the season's end as the manager itself reports it.
 */
#include "Shopper.h"
#include "config/tables/ShopTables.h"
#include "save/documents/CloudFundData.h"
#include "shop/BattlePassManager.h"
#include "shop/FundManager.h"
#include "shop/screens/fund/FundMenu.h"
#include "toolkit/screen/Rows.h"

static BattlePassManager& Pass() { return BattlePassManager::Instance(); }

// Level and experience.
static std::string Progress() { return Text(Pass().GetBattlePassInfo().level, " ", Pass().GetBattlePassInfo().exp); }

// The fields go into the save as they are, so they must be valid JSON members without a comma at
// the end. The default end is midnight UTC on 1 February 2027.
static Opening InSeason(std::string_view fields, int64_t endTime = 1801440000) {
    Opening opening = InLobby();
    opening.save["CloudBattlePassData"] = Text(R"({"Issue": 1, "EndTime": )", endTime, ", ", fields, "}");
    return opening;
}

// Levels count from 1 and rows from 0. The page of the pass has to be open, and the row must have
// a part of that name, as the result is not checked.
static SceneObject& OfLevel(size_t level, std::string_view part) {
    return *Named("List/Content/Levels").Get<Rows>()->At(level - 1).FindChild(part);
}

TEST_CASE("a locked pass gathers nothing; an open one gains one level at a time and carries the rest") {
    TestGame game(InLobby(1));
    Pass().AddExp(500, "GM");
    CHECK(Progress() == "0 0");
    CHECK(!game.Shows("Season 1", 0.2f));

    ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;  // it goes by the chapter then
    Pass().UpdateData();
    // The levels cost 104, 108 and 112, and the next 116. 103 falls one short, and 1 more
    // completes level 1. Of 250 the second level takes 108 and leaves 142. That is enough for the
    // third, but it is gained with the next call, even one that adds 0, and leaves 30.
    for (const auto& [exp, progress] :
         {std::pair{103, "1 103"}, {1, "2 0"}, {250, "3 142"}, {0, "4 30"}, {0, "4 30"}}) {
        Pass().AddExp(exp, "GM");
        CHECK(Progress() == progress);
    }
    CHECK(game.Shows("30/116"));
}

TEST_CASE("a reward of the pass is paid once, when its level is reached and its track unlocked; a level costs gems") {
    TestGame game(InSeason(R"("Level": 2, "LevelExp": 70)"));
    game.Tap("Pass");
    game.Run(0.5f);
    const Books books;
    // Level 3 isn't reached, the advance track is locked, and level 1 pays its 140 gold on the
    // first of two taps.
    for (const auto& [level, slot] : {std::pair{3u, "FreeSlot"}, {2, "AdvanceSlot"}, {1, "FreeSlot"}, {1, "FreeSlot"}})
        Press(game, OfLevel(level, slot));
    CHECK(Summed(books.Gained()) == "1:140");

    game.Tap(Named("BattlePass/Dialog/Panel/Advance/Unlock"));
    game.Tap("Unlock for free");
    Press(game, OfLevel(2, "AdvanceSlot"));
    Press(game, OfLevel(2, "PremiumSlot"));
    // Once unlocked, the advance reward of level 2 adds 170 to the 140. The premium track is still
    // locked and adds nothing.
    CHECK(Summed(books.Gained()) == "1:310");

    SetBalance(Gems, 49);
    Press(game, OfLevel(3, "BuyLevel"));
    game.Tap("Confirm");
    CHECK(Progress() == "2 70");
    SetBalance(Gems, 50);
    game.Tap("Confirm");
    // The dialog stayed open after the refusal. A level that is bought starts at 0, and the 70
    // gathered before are not carried over.
    CHECK(Progress() == "3 0");
    CHECK(OfLevel(4, "BuyLevel").IsActive());

    game.Restart();
    CHECK(Summed(books.Gained()) == "1:310");
    CHECK(!Pass().CollectReward(2, PassTrack::Advance));
    CHECK(Pass().CollectReward(3, PassTrack::Advance));
}

TEST_CASE("the offer of the next level goes with its season") {
    for (const int64_t endTime : {1801440000, 1799233200}) {  // at midnight, or on the same day
        INFO(endTime);
        TestGame game(InSeason(R"("Level": 2)", endTime));
        game.Tap("Pass");
        game.Run(0.5f);
        Press(game, OfLevel(3, "BuyLevel"));
        REQUIRE(game.Shows("Confirm"));
        // Stops right at the end of the season, with the dialog still open.
        game.Pass(static_cast<double>(Pass().GetEndTime() - TimeFetcher::UnixTimeSeconds()));
        CHECK(game.Hides("Confirm", 1));
    }
}

TEST_CASE("extra boxes cost spare experience and run out for good; a season ends once and the next begins afresh") {
    TestGame game(InSeason(R"("Level": 30, "LevelExp": 700, "BoxOpenCount": 8)"));
    SetBalance(Gems, 999);
    // There are gems enough, so it is the last level that stops this.
    CHECK(!Pass().BuyLevel());
    CHECK(!Pass().OpenBox());
    game.Tap("Pass");
    CHECK(Pass().CollectReward(1, PassTrack::Free));
    Pass().SetPurchased(PassTrack::Premium);
    game.Pass(static_cast<double>(Pass().GetEndTime() - TimeFetcher::UnixTimeSeconds()) - 5);
    const Books books;
    // A box costs 220, so two of them take 700 down to 260. That would pay for a third, but the
    // count has gone from 8 to its limit of 10.
    for (const bool opens : {true, true, false}) CHECK(Pass().OpenBox() == opens);
    CHECK(Progress() == "30 260");
    CHECK(*books.Gained().normal.Find(1) == 1800);

    game.Pass(5);
    CHECK(Pass().GetBattlePassInfo().issue == 2);
    CHECK(Progress() == "1 0");
    CHECK(Pass().GetPaidLevel() == PassTrack::Free);
    CHECK(Pass().CheckCanClaimReward(1, PassTrack::Free));
    // The next season takes back level, experience and track, but not the number of opened boxes.
    CHECK(Pass().GetBattlePassBoxOpenCount() == 10);
    Pass().AddExpByWinGame();
    game.Restart(TestGame::Day);
    // The start on the next day is still in the same season and must not reset it again.
    CHECK(Progress() == "1 20");

    game.Restart(3000 * TestGame::Day);  // beyond the table's last window
    CHECK(Pass().GetBattlePassInfo().issue == 1);
    CHECK(Progress() == "1 0");
    // The tolerance is about eight minutes in 56 days, for the time that the start itself takes.
    CHECK(Pass().GetEndTime() - TimeFetcher::UnixTimeSeconds() == doctest::Approx(56 * TestGame::Day).epsilon(1e-4));
}

TEST_CASE("the fund pays each reward once for a chapter that is passed; older saves keep their claims") {
    Opening opening = InLobby();
    // An older form of the save, in which the basic reward of chapter 1 is already taken.
    opening.stored["fund_save_info"] = R"([{"chapter": 1, "isBasicCollected": true}])";
    TestGame game(opening);
    game.Tap("Fund");
    game.Run(0.5f);
    const FundMenu& menu = *Named("FundMenu").Get<FundMenu>();
    const Books books;
    // Row 0 was claimed in the old save, row 2 pays once for two taps, and the chapter of row 3
    // isn't passed yet.
    for (const size_t row : {0u, 2u, 2u, 3u}) Press(game, menu.Item(row).rewardCards[0]->Object());
    CHECK(!FundManager::Instance().RewardCollect(2, FundType::Advance));
    CHECK(Summed(books.Gained()) == "3:20");

    game.Tap(Named("FundMenu/Dialog/Panel/Advance/Unlock"));
    game.Run(1.5f);
    Press(game, menu.Item(1).rewardCards[1]->Object());
    game.Restart();
    CHECK(Summed(books.Gained()) == "1:200 3:20");
    FundManager& fund = FundManager::Instance();
    CHECK(!fund.IsAvailable(2, FundType::Advance));
    CHECK(fund.IsAvailable(3, FundType::Advance));
    CHECK(!fund.IsAvailable(3, FundType::Premium));

    const FundInfo gems{.premiumReward = {ShopResourceType::Gems, 1}};
    // The amount of 1 in the row is not used: it is 650 before the premium track is unlocked, and
    // 1100 after that and a new lobby.
    CHECK(fund.RewardOf(gems, FundType::Premium).amount == 650);
    fund.FundUnlockSave(FundType::Premium, true);
    game.Open("Lobby");
    CHECK(fund.RewardOf(gems, FundType::Premium).amount == 1100);
}
