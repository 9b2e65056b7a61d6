/*
 * Starts the game with a clock that is wrong, sets it right again, and checks that the player has
 * neither lost nor doubled anything. Restart() takes the shift in seconds, so a step away and the
 * same step back lead to the true time. The seasons, the ads, the packs and the packages all keep
 * times in the save, and a time from the wrong evening must not block them afterwards.
 */
#include "Shopper.h"
#include "shop/BattlePassManager.h"
#include "shop/DailyOfferManager.h"
#include "shop/OfferPackData.h"
#include "shop/OfferPackManager.h"
#include "shop/PackageSystemManager.h"
#include "shop/PackageTriggerSystem.h"
#include "store/DataFolder.h"

static BattlePassManager& Pass() { return BattlePassManager::Instance(); }

TEST_CASE("a season of the pass goes on after a start with a wrong clock, and pays each reward once") {
    // Every shift leaves season 2, which lasts 56 days and began half an hour ago. Even one hour
    // back is enough to land before its start.
    for (const double away : {-7300., -60., -1., -1. / 24, 60.}) {
        CAPTURE(away);
        // Each shift needs an untouched save, as claims of the run before would spoil the count.
        DataFolder::DeleteAll();
        Opening opening{.chapter = 9, .clock = Date(2027, 2, 1, 0, 30)};  // the first hour of season 2
        opening.save = {{"CloudPlayerLevelData", R"({"pl_lv": 20})"},
                        {"CloudBattlePassData", R"({"Issue": 2, "Level": 1, "EndTime": 1806278400})"}};
        TestGame game(opening);
        Pass().SetPurchased(PassTrack::Premium);
        int taken = 0;
        for (int evenings = 0; evenings < 2; ++evenings) {
            game.Restart(away * TestGame::Day);
            CHECK(Pass().GetPaidLevel() == PassTrack::Free);
            // Adds 1 if the reward was paid. Two visits to the same wrong time must bring it once.
            taken += Pass().CollectReward(1, PassTrack::Free);
            game.Restart(-away * TestGame::Day);
            CHECK(Pass().GetPaidLevel() == PassTrack::Premium);
            CHECK(Pass().GetEndTime() == 1806278400);
        }
        CHECK(taken == 1);
    }
}

TEST_CASE("what was taken on the evening when the clock was a year ahead comes again in time") {
    // 52 whole weeks, so the day of the week stays the same.
    constexpr double Year = 364 * TestGame::Day;
    constexpr int HelpWithGold = 4;
    Opening opening{.chapter = 4};
    opening.save = {{"CloudPlayerLevelData", R"({"pl_lv": 8})"},
                    {"CloudOfferPackData", "{}"},
                    {"CloudBattlePassData", R"({"Issue": 1, "Level": 7, "Premium": true, "EndTime": 1801440000})"}};
    TestGame game(opening);
    const auto reopen = [&game](double secondsAway) {
        game.Restart(secondsAway);
        // Waits until no popup is left that could cover the shop.
        REQUIRE(game.RunUntil([] { return !HomePopupQueue::Instance()->IsQueueRunning(); }));
    };
    // Raises the event itself, so asking may bring the package up.
    const auto isHelpOffered = [] {
        PackageTriggerSystem::Instance().OnResourceShortage(Gold);
        return PackageSystemManager::Instance().GetActivePackages().size() == 1;
    };
    // Looked up at each call, so no reference is held over a restart.
    const auto vip = []() -> const VIPUserPackData& {
        return dynamic_cast<const VIPUserPackData&>(*Content::Get<OfferPackData>("shop/packs/data/VIPMonthly"));
    };

    reopen(Year);
    OpenShop(game);
    Press(game, Named("StackOfGems/Buy"));
    Settle(game);
    REQUIRE(OfferPackManager::Instance()->PurchaseComplete(vip()));
    REQUIRE(isHelpOffered());
    REQUIRE(PackageSystemManager::Instance().Purchase(HelpWithGold));
    // The offers of the wrong year, kept to compare with those after the return.
    const auto offers = DailyOfferManager::Instance().CurrentOffers();

    reopen(-Year);
    CHECK(Pass().GetBattlePassInfo().level == 7);  // the old season goes on
    CHECK(Pass().GetPaidLevel() == PassTrack::Premium);
    CHECK(Pass().GetEndTime() == 1801440000);

    int bundles = 0;
    for (int day = 0; day < 30; ++day) {
        // Collected once a day from the return on. The pack has to give all its days, whatever
        // date it was bought on.
        bundles += OfferPackManager::Instance()->CollectReward(vip());
        reopen(TestGame::Day);
        // One true day later the ad must be back and the offers new, though both were last touched
        // a year ahead.
        if (day > 0) continue;
        OpenShop(game);
        CHECK(Named("StackOfGems/Buy").IsActive());
        CHECK(DailyOfferManager::Instance().CurrentOffers() != offers);
    }
    CHECK(bundles == vip().activeDays);
    CHECK(isHelpOffered());
}
