/*
 * Plays through the starter, chapter and VIP packs: when they come up by themselves, what taking
 * them pays, and when they are gone. Purchases go through the buttons or straight to the manager,
 * and Books sums up all that was gained since it was opened, also across restarts.
 */
#include "Shopper.h"
#include "shop/OfferPackData.h"
#include "shop/OfferPackManager.h"

// Hands out the loaded content itself and not a copy, so a test that changes a pack must put it
// back.
static OfferPackData& Pack(std::string_view name) {
    return *Content::Get<OfferPackData>(Text("shop/packs/data/", name));
}

// A popup that waits for the player keeps the queue running, so true also means that none is left
// open.
static bool IsQueueThrough(TestGame& game) {
    return game.RunUntil([] { return !HomePopupQueue::Instance()->IsQueueRunning(); }, 5);
}

TEST_CASE("the starter pack comes up by itself once, and its button goes with the pack") {
    // The lessons of later chapters, which are still to come, don't hold it back.
    TestGame game({.chapter = 2,
                   .save = {{"CloudTutorialData", R"({"tutorial_d": {"1": true, "2": true, "3": true, "4": true,
                                                                     "5": true, "6": true, "7": true}})"}},
                   .preferences = {{"starter_pack_popup", 0}}});
    CHECK(game.Shows("Starter Pack"));
    game.Tap("Close");
    CHECK(IsQueueThrough(game));
    game.Restart();
    CHECK(IsQueueThrough(game));

    const Books books;
    for (int times = 0; times < 2; ++times) {  // it comes back whole from its flight into the button
        game.Tap("Starter");
        game.Tap(times == 0 ? "Close" : "FREE");
    }
    CHECK(!Named("Offers/Starter").IsActive());
    CHECK(Written(ShownOn("ShopWindows/PackRewards")) == Written(books.Gained()));
    game.Restart();
    // The pack stays taken after a restart, and the sum below shows that the refused purchase paid
    // nothing more.
    CHECK(!OfferPackManager::Instance()->PurchaseComplete(Pack("Starter")));
    CHECK(Summed(books.Gained()) == "1:200 3:15 5:2");
}

TEST_CASE("the shop has a page for each chapter reached until it is taken; a pack that gives nothing isn't used up") {
    TestGame game({.chapter = 4});
    OpenShop(game);
    CHECK(!OfferPackManager::Instance()->PurchaseComplete(Pack("Chapter5")));
    game.ExpectError("RewardInfos is null or empty.");
    // Empties the pack for one attempt, which must fail with the error above, and keeps the
    // rewards to restore them afterwards.
    const auto rewards = std::exchange(Pack("Chapter3").rewardData->rewardInfos, {});
    CHECK(!OfferPackManager::Instance()->PurchaseComplete(Pack("Chapter3")));
    Pack("Chapter3").rewardData->rewardInfos = rewards;

    const Books books;
    // The sums run on: the second page adds 500, 5 and 2 to what the first one gave.
    for (const char* gained : {"1:300 3:5 5:2", "1:800 3:10 5:4"}) {
        Press(game, Named("Pack/Take"));
        CHECK(Summed(books.Gained()) == gained);
        game.Tap("Collect");
    }
    CHECK(!Named("Content/Packs").IsActive());
}

TEST_CASE("a VIP pack is offered once a start, has a bundle every 24 hours for its days, and then is gone") {
    TestGame game({.chapter = 3,
                   .save = {{"CloudChapterData", R"({"ch_d_ci": 3, "ch_d_isi": 8})"}, {"CloudOfferPackData", "{}"}}});
    OpenShop(game);
    CHECK(IsQueueThrough(game));  // over another tab it would be in the way
    game.Open("Lobby");
    CHECK(game.Shows("VIP Club"));
    game.Tap("Close");
    // The second visit to the lobby in the same start must not bring the offer up again.
    game.Open("Lobby");
    CHECK(IsQueueThrough(game));

    const Books books;
    game.Tap("VIP");
    game.Tap("FREE");
    game.Tap("Collect");
    game.Tap("Claim");
    CHECK(Summed(books.Gained()) == "1:200 3:23");
    // 23.9 hours are too few for the next bundle, and the 0.1 that follows completes the 24.
    game.Pass(23.9 * TestGame::Hour);
    CHECK(!game.Shows("Claim", 0.1f));
    game.Pass(0.1 * TestGame::Hour);
    CHECK(game.Shows("Days left: 6"));
    game.Tap("Claim");
    // The second bundle adds 200 and 3 to the sums.
    CHECK(Summed(books.Gained()) == "1:400 3:26");

    const auto collect = [] {
        // The cast throws if the named pack isn't a VIP pack, so a wrong name can't pass as a
        // refusal.
        return OfferPackManager::Instance()->CollectReward(dynamic_cast<VIPUserPackData&>(Pack("VIPMonthly")));
    };
    game.Restart(TestGame::Hour);
    CHECK(!collect());
    // Three days go by unclaimed, but only one bundle can be collected: missed ones don't add up.
    game.Pass(3 * TestGame::Day);
    CHECK(collect());
    CHECK(!collect());
    // Now more than seven days have passed since the purchase, so the pack has run out and its
    // button goes.
    game.Restart(3 * TestGame::Day);
    CHECK(!collect());
    CHECK(!Named("Offers/VIP").IsActive());
}
