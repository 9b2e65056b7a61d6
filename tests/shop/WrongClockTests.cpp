#include "Shopper.h"
#include "shop/BattlePassManager.h"
#include "shop/DailyOfferManager.h"
#include "shop/OfferPackData.h"
#include "shop/OfferPackManager.h"
#include "shop/PackageSystemManager.h"
#include "shop/PackageTriggerSystem.h"

TEST_CASE("what was taken on the evening when the clock was a year ahead comes again in time") {
    constexpr double Year = 364 * TestGame::Day;
    constexpr int HelpWithGold = 4;
    Opening opening{.chapter = 4};
    opening.save = {{"CloudPlayerLevelData", R"({"pl_lv": 8})"},
                    {"CloudOfferPackData", "{}"},
                    {"CloudBattlePassData", R"({"Issue": 1, "Level": 7, "Premium": true, "EndTime": 1801440000})"}};
    TestGame game(opening);
    const auto reopen = [&game](double secondsAway) {
        game.Restart(secondsAway);
        REQUIRE(game.RunUntil([] { return !HomePopupQueue::Instance()->IsQueueRunning(); }));
    };
    const auto isHelpOffered = [] {
        PackageTriggerSystem::Instance().OnResourceShortage(Gold);
        return PackageSystemManager::Instance().GetActivePackages().size() == 1;
    };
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
    const auto offers = DailyOfferManager::Instance().CurrentOffers();

    reopen(-Year);
    CHECK(BattlePassManager::Instance().GetBattlePassInfo().level == 7);  // the old season goes on
    CHECK(BattlePassManager::Instance().GetPaidLevel() == PassTrack::Premium);
    CHECK(BattlePassManager::Instance().GetEndTime() == 1801440000);

    int bundles = 0;
    for (int day = 0; day < 30; ++day) {
        bundles += OfferPackManager::Instance()->CollectReward(vip());
        reopen(TestGame::Day);
        if (day > 0) continue;
        OpenShop(game);
        CHECK(Named("StackOfGems/Buy").IsActive());
        CHECK(DailyOfferManager::Instance().CurrentOffers() != offers);
    }
    CHECK(bundles == vip().activeDays);
    CHECK(isHelpOffered());
}
