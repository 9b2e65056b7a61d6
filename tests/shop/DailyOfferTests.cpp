/*
 * Checks how daily offers are drawn, paid for and renewed. The first case feeds its own table rows
 * to the manager, the second starts from saved offers and presses the shop's buttons, and the
 * third follows the draws through ads, a passing day and restarts.
 */
#include "Shopper.h"
#include "config/tables/ShopTables.h"
#include "shop/DailyOfferManager.h"

static DailyOfferManager& Daily() { return DailyOfferManager::Instance(); }

// Parsing only replaces the rows; Initialize has to follow so that the manager works from them.
static void UseOfferRows(std::string_view rows) {
    ConfigManager::GetConfig<ShopDailyOfferConfigTable>()->ParseConfigure(rows);
    Daily().Initialize();
}

TEST_CASE("offers are drawn slot by slot from the band of the chapter, and only cards that the player can use") {
    TestGame game({.chapter = 2});
    UseOfferRows("1,,1,0,3,7|7,2|20,1,5\n"    // gold for gems
                 "2,,1,0,2,9|9,3|1,1|2,0\n"   // has no weight
                 "3,,1,5,10,1|1,2|1,1|2,9\n"  // no mythic unit is unlocked
                 "4,,1,1,10,4|4,3|0,3,1\n"    // rare cards for nothing
                 "5,,3,0,2,1|1,3|1,1,1\n"
                 "6,,6,0,2,1|1,3|1,1,1\n");
    // The third column starts a band at chapters 1, 3 and 6. Chapters 3 and 5 both fall into the
    // second, 9 into the last, and 0, which lies below them all, gets the first.
    for (const auto [chapter, firstRow] : {std::pair{0, 1}, {2, 1}, {3, 5}, {5, 5}, {9, 6}})
        CHECK(Daily().GetConfigsByChapter(chapter).front()->Id == firstRow);

    const std::vector<DailyOfferShopInfo> offers = Daily().GetReward();
    // Four rows belong to this band, but one has no weight and another finds no unlocked unit,
    // which leaves two offers.
    REQUIRE(offers.size() == 2);
    // The price is the amount times the price for one: 7 × 20 = 140 gems.
    CHECK(offers[0] == DailyOfferShopInfo{ShopResourceType::Coin, 7, ShopResourceType::Gems, 140});
    CHECK(offers[1].priceType == ShopResourceType::Free);
    CHECK(UnitDataManager::Instance()->GetUnitData(offers[1].id)->rarityType == RarityType::Rare);
    CHECK(UnitDataManager::Instance()->IsUnlocked(offers[1].id));
}

TEST_CASE("an offer is taken when it is paid, whatever its price, and stays taken over a restart") {
    Opening opening{.chapter = 2, .stored = {{"daily_offer_reset_time", R"("2027-01-07T00:00:00Z")"}}};
    opening.save["CloudDailyOfferShopData"] = R"({"df_s_d": [
        {"rewardType": 10, "amount": 6, "id": 1, "priceType": 3, "price": 60},
        {"rewardType": 3, "amount": 50, "priceType": 12, "price": 2},
        {"rewardType": 2, "amount": 4, "priceType": 1, "price": 1},
        {"rewardType": 2, "amount": 4, "priceType": 3, "price": -500}]})";
    TestGame game(opening);
    OpenShop(game);
    // The fourth saved offer has a price of -500 and is dropped; taking it would have paid the
    // player.
    CHECK(Daily().CurrentOffers().size() == 3);
    for (const bool canPay : {false, true}) {
        // First everything falls just short: 59 gold for a price of 60, one key for a price of
        // two, and an ad that isn't watched to its end.
        SetBalance(Gold, canPay ? 60 : 59);
        SetBalance(ResourceType::Key_Small, canPay ? 2 : 1);
        OstrelKit::Ads().isCompleted = canPay;
        // Opened after the balances are set, so that only the purchases are counted.
        const Books books;
        for (const char* button : {"Offer1/Buy", "Offer2/Buy", "Offer3/Buy"}) {
            Press(game, Named(button));
            Settle(game);
        }
        // Gold ends at -10 because the cards cost 60 and the second offer brings 50.
        CHECK(Summed(books.Gained()) == (canPay ? "1:-10 3:4 5:-2 cards:6" : ""));
        CHECK(NakamaManager::GetData<CloudDailyOfferShopData>().GetCompletedCount() == (canPay ? 3 : 0));
    }

    game.Restart(TestGame::Hour);
    // There is enough gold again, so only the offer's being taken can refuse the click.
    SetBalance(Gold, 60);
    const Books books;
    ShopManager::Instance().OnShopButtonClick(Daily().OrderOf(0));
    CHECK(Summed(books.Gained()) == "");
}

TEST_CASE("ads bring new offers a few times; the countdown brings them once, with the game open or closed") {
    TestGame game({.chapter = 2});
    OpenShop(game);
    struct Watcher : Tracked {
        void OnChange() { ++draws; }
        int draws = 0;
    } watcher;
    Daily().OnChangeEvent.Add<&Watcher::OnChange>(&watcher);
    const double secondsLeft = Daily().SecondsLeft();
    // Four of the five ads are watched, but only three draws are allowed: the unwatched one uses
    // up nothing, and the fifth comes too late.
    for (const bool isWatched : {true, false, true, true, true}) {
        OstrelKit::Ads().isCompleted = isWatched;
        Daily().RefreshForAd();
        Settle(game);
    }
    CHECK(watcher.draws == 3);
    CHECK(game.Shows("Refresh 0/3"));
    // A draw for an ad doesn't restart the countdown.
    CHECK(Daily().SecondsLeft() < secondsLeft);

    game.Pass(TestGame::Day);
    game.Run(1.5f);
    CHECK(watcher.draws == 4);
    // The daily draw also gives the three ad refreshes back.
    CHECK(Daily().RefreshCount() == 3);

    ShopManager::Instance().OnShopButtonClick(Daily().OrderOf(0));
    const std::vector<DailyOfferShopInfo> today = Daily().CurrentOffers();
    REQUIRE(today.at(0).isCollected);
    game.Restart(23 * TestGame::Hour);
    CHECK(Daily().CurrentOffers() == today);
    // Together with the 23 hours before, 25 have passed since the daily draw, so new offers
    // replace the taken one.
    game.Restart(2 * TestGame::Hour);
    CHECK(!Daily().CurrentOffers().at(0).isCollected);
}
