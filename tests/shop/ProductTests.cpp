/*
 * Plays through the shop's products the way a customer does: it finds a button by its path,
 * scrolls to it, taps it, and compares the books before and after. Some tests pass an order
 * straight to ShopManager instead, to show that its rules hold without the shop's buttons.
 * Balances are set right before a purchase, and SetBalance() itself shows up in Books that are
 * already open, so the place where a Books object is made matters. After an ad or a chest,
 * Settle() has to run before the next press, or the screen on top would take the tap.
 */
#include "Shopper.h"
#include "input/Pointer.h"
#include "rewards/ChestBoxData.h"
#include "roster/UnitDataManager.h"
#include "save/documents/CloudStatsData.h"
#include "save/documents/CloudUnitData.h"
#include "services/AdInterstitialConfig.h"
#include "shop/GemShop.h"
#include "shop/ui/DiscountUI.h"
#include "units/data/UnitData.h"

// Where no package pops up yet when something is too dear.
static Opening EarlyPlayer() { return {.chapter = 2}; }

TEST_CASE("every product takes just its price and gives just its goods; one short of it, nothing changes") {
    const struct {
        const char* button;
        ResourceType currency;
        int price;
        const char* gained;
    } products[] = {
        {"StackOfCoins/Buy", Gems, 10, "1:200 3:-10"},
        {"BagOfCoins/Buy", Gems, 40, "1:900 3:-40"},
        {"ChestOfCoins/Buy", Gems, 100, "1:2500 3:-100"},
        {"BagOfGems/Buy", Gold, 750, "1:-750 3:15"},
        {"ChestOfGems/Buy", Gold, 2700, "1:-2700 3:60"},
        {"Wren/Buy", Gems, 25, "3:-25 commander1:5"},
        {"Bram/Buy", Gems, 30, "3:-30 commander2:5"},
        {"Tilly/Buy", Gems, 35, "3:-35 commander3:5"},
        {"NormalChest/Open", Gems, 15, "3:-15 cards:10"},
        {"NormalChest/Open", ResourceType::Key_Small, 1, "5:-1 cards:10"},
        {"EpicChest/Open", Gems, 50, "3:-50 cards:24"},
        {"EpicChest/Open", ResourceType::Key_Large, 1, "6:-1 cards:24"},
    };
    TestGame game(EarlyPlayer());
    OpenShop(game);
    const Books all;
    for (const auto& [button, currency, price, gained] : products) {
        INFO(std::string(button));
        // Without gems a chest that is meant to be paid with a key can't fall back on its price in
        // gems. For the same reason a missing key is reported as missing gems.
        SetBalance(Gems, 0);
        SetBalance(currency, price - 1);
        const Books tooPoor;
        Press(game, Named(button));
        CHECK(game.Shows(currency == Gold ? "Not enough gold" : "Not enough gems"));
        CHECK(Summed(tooPoor.Gained()) == "");
        game.Pass(1);

        SetBalance(currency, price);
        // Made after the balance is set, so the books hold the purchase alone.
        const Books books;
        Press(game, Named(button));
        CHECK(Summed(books.Gained()) == gained);
        // Just the resources are reported; cards, of units or commanders, are not.
        CHECK(Written(books.reported) == Written({.normal = books.Gained().normal}));
        Settle(game);
    }
    const auto& stats = NakamaManager::GetData<CloudStatsData>();
    CHECK(stats.GetStatInt(StatEnum::ShopPurchaseCount) == 6);
    // Each of the four chests was also refused once, and a refusal must not count.
    CHECK(stats.GetStatInt(StatEnum::ShopChestOpenCount) == 4);

    SetBalance(Gems, 25);
    Press(game, Named("SuppliesChest/Small/OpenSmall"));
    // The goods are booked when the chest is paid for, not when it opens on the screen, so a
    // restart in between neither loses nor repeats them.
    const std::string beforeTheEnd = Summed(all.Gained());
    game.Restart();  // with the chest still shut on the screen
    CHECK(Summed(all.Gained()) == beforeTheEnd);
    // Two normal chests with 10 cards, two epic ones with 24 and the small supplies chest with 5
    // make 73. Commander cards are not among them.
    CHECK(CardsIn(all.Gained()) == 73);
}

TEST_CASE("a double tap buys once; a chest can be opened again from its own screen, as long as the player can pay") {
    TestGame game(EarlyPlayer());
    OpenShop(game);
    SetBalance(Gems, 50);
    const Books books;
    Press(game, Named("StackOfCoins/Buy"));
    // There are gems left for a second purchase, so it is the tap that is ignored, not the price
    // that is refused.
    Press(game, Named("StackOfCoins/Buy"));
    CHECK(Summed(books.Gained()) == "1:200 3:-10");

    SetBalance(ResourceType::Key_Small, 2);
    Press(game, Named("NormalChest/Open"));
    game.Run(0.5f);
    // Skips ahead to the result, where the button to open another chest can be tapped.
    ChestBoxRewardPanelUI::Instance()->OnSkipButtonClick();
    game.Tap(Named("OpenAgain"));
    game.Run(0.5f);
    CHECK(!Interface::IsUncovered(Named("NormalChest/Open")));  // the shop is seen, and takes no tap
    game.Run(0.5f);
    ChestBoxRewardPanelUI::Instance()->OnSkipButtonClick();
    SetBalance(Gems, 14);
    game.Tap(Named("OpenAgain"));  // for 15 gems
    game.Run(2);
    // The setting of balances is in these sums. Two keys were added and two spent, so keys don't
    // show. Of 50 gems 10 went for the coins, and setting the remaining 40 to 14 took 26, which
    // makes 36. The last chest cost nothing because it was refused.
    CHECK(Summed(books.Gained()) == "1:200 3:-36 cards:20");
    CHECK(ChestBoxRewardPanelUI::Instance()->IsShowing());
}

TEST_CASE("who goes on tapping after he has opened a chest buys no other") {
    for (const Vector place : {Vector{540, 960}, {540, 130}, {940, 1830}}) {
        TestGame game(EarlyPlayer());
        SetBalance(ResourceType::Key_Small, 2);
        OpenShop(game);
        Press(game, Named("NormalChest/Open"));
        // The taps themselves have to put the chest away, or this loop would not end.
        while (ChestBoxRewardPanelUI::Instance()->IsShowing()) {
            Pointer::Press(place);
            Pointer::Release();
            game.Run(0.4f);
        }
        game.Run(1);  // another one would be paid by then
        // One key of the two paid for the first chest. The other shows that no tap on the way out
        // bought a second.
        CHECK(ResourceManager::GetRemainingAmount(ResourceType::Key_Small) == 1);
    }
}

TEST_CASE("an ad pays when it was watched, not when it fails, isn't there or the game ends; then its product rests") {
    const struct {
        const char* button;
        const char* gained;
        double restHours;
    } products[] = {
        {"StackOfGems/Buy", "3:5", 4},
        {"SpecialCoin/Watch", "1:60", 0.5},
        {"NormalChest/Ad/Watch", "cards:10", 24},
        {"SuppliesChest/Small/Watch", "cards:5", 24},
    };
    TestGame game(EarlyPlayer());
    OpenShop(game);
    const Books cutShort;
    Press(game, Named(products[0].button));
    // The game ends while the ad is still running, so nothing has been earned.
    game.Restart();
    CHECK(Summed(cutShort.Gained()) == "");

    // A popup from the restart would cover the shop.
    REQUIRE(game.RunUntil([] { return !HomePopupQueue::Instance()->IsQueueRunning(); }));
    ConfigManager::GetConfig<ChapterBoxConst>()->ExpOrbOpen = false;  // beside orbs, chests have no ads
    OpenShop(game);
    for (const auto& [button, gained, restHours] : products) {
        INFO(std::string(button));
        const Books books;
        // First there is no ad, then one that fails, then one that is watched to its end. The
        // check at the top of the loop looks at the attempt before, so it sees that neither of the
        // first two has paid.
        for (const OstrelKit::AdSupply ads : {OstrelKit::AdSupply{false, true}, {true, false}, {true, true}}) {
            CHECK(Summed(books.Gained()) == "");
            OstrelKit::Ads() = ads;
            game.Run(0.1f);
            if (!ads.isReady && Named(button).FindChild("Cover")) continue;  // it can't be pressed
            Press(game, Named(button));
            Settle(game);
        }
        CHECK(Summed(books.Gained()) == gained);
        // A minute before the rest is over the button must still be off. After that minute and a
        // fresh look at the shop it must be on again.
        game.Pass(restHours * TestGame::Hour - 60);
        CHECK(!Named(button).IsActive());
        game.Pass(60);
        game.Tap("BattleTab");
        OpenShop(game);
        CHECK(Named(button).IsActive());
    }
}

TEST_CASE("an ad that outlasts its shop still pays, leaves no overlay behind, and its product rests") {
    TestGame game(EarlyPlayer());
    OpenShop(game);
    const Books books;
    Press(game, Named("StackOfGems/Buy"));
    REQUIRE(game.Shows("Processing"));
    Destroy(Named("Pages/Shop"));  // as when the account's progress arrives, and the lobby is built anew
    Settle(game);
    CHECK(Summed(books.Gained()) == "3:5");
    CHECK(game.Hides("Processing"));
    // The old shop is gone, so a new one has to learn from the stored state that the product is
    // resting.
    game.Open("Lobby");
    OpenShop(game);
    CHECK(!Named("StackOfGems/Buy").IsActive());
}

TEST_CASE("the last ad of a round pays the bonus, and the third ad the gems") {
    Opening opening = EarlyPlayer();
    // One ad short of the round of ten for the coins, and two short of the three for the gems.
    opening.preferences = {{"special_coin_ads", 9}, {"bag_of_gems_ads", 1}};
    TestGame game(opening);
    OpenShop(game);
    const Books books;
    Press(game, Named("SpecialCoin/Watch"));
    Settle(game);
    CHECK(game.Shows("0/10"));
    // The tenth ad paid 60 gold and a bonus of 500. The second ad for the bag adds nothing yet,
    // the third adds 15 gems, and then the button goes off.
    for (const char* gained : {"1:560", "1:560 3:15"}) {
        Press(game, Named("AdBag/Watch"));
        Settle(game);
        CHECK(Summed(books.Gained()) == gained);
    }
    CHECK(!Named("AdBag/Watch").IsActive());
}

TEST_CASE("a new player's chest is free once; the best chest counts down only what was paid for") {
    TestGame game({.chapter = 1});
    OpenShop(game);
    const Books books;
    Press(game, Named("NormalChest/Open"));
    game.Restart();
    OpenShop(game);
    // The free chest is spent, also over the restart, so this press gives nothing without payment.
    Press(game, Named("NormalChest/Open"));
    CHECK(Summed(books.Gained()) == "cards:10");

    const ChestBoxData& chest = *RewardManager::GetChestBoxData(ShopResourceType::SGradeSuppliesChestBox);
    for (const int id : {8, 20}) NakamaManager::GetData<CloudUnitData>().UnlockUnit(id);  // of the rarities it promises
    Press(game, Named("OpenBig"));
    // The press above was not paid for and must leave the count alone. The next one costs 40 gems,
    // deals ten cards and takes the count from 50 to 40.
    CHECK(chest.sGradeSuppliesCount.Value() == 50);
    SetBalance(Gems, 40);
    const Books paid;
    Press(game, Named("OpenBig"));
    CHECK(chest.sGradeSuppliesCount.Value() == 40);
    CHECK(chest.specialRewardCount.Value() == 10);  // it had run out
    CHECK(Summed(paid.Gained()) == "3:-40 cards:10");
}

TEST_CASE("a free chest that was opened from another's result costs something in the shop, too") {
    TestGame game({.chapter = 1});
    OpenShop(game);
    // The reference is kept through the test: the same label has to change while the shop stays
    // open.
    const Label& price = *Named("NormalChest/Open/Body/Label").Get<Label>();
    CHECK(price.text == "FREE");
    ShopOrder order{.buttonId = ShopButtonId::NormalChestBox,
                    .priceType = ShopResourceType::Free,
                    .rewards = {ShopInfo{ShopResourceType::NormalChestBox, 10}}};
    order.isFullFree = true;
    // Passes the order by the shop's own button, as the result screen of another chest would.
    ShopManager::Instance().OnShopButtonClick(order);
    game.Run(1);
    CHECK(price.text == "15");
}

TEST_CASE("the best chest locks its promise to who can't get that rarity, and keeps it however bad another's luck") {
    TestGame game(EarlyPlayer());
    OpenShop(game);
    const SceneObject& lock = Named("SuppliesChest/Holds/GradeLock");
    CHECK(lock.IsActive());
    UnlockAllUnits();
    // Leaving the tab and coming back makes the shop look again at which units are unlocked.
    game.Tap("BattleTab");
    OpenShop(game);
    CHECK(!lock.IsActive());

    ChestBoxData& chest = *RewardManager::GetChestBoxData(ShopResourceType::SGradeSuppliesChestBox);
    // Leaves nothing but common cards to chance, so a legendary or eternal card can come from the
    // promise alone.
    chest.rarityChanceData.chanceInfos = {{RarityType::Common, 100}};
    for (int opened = 5; opened <= 100; opened += 5) {
        INFO(opened);
        const Books books;
        RewardManager::OpenChestBox(chest.type, 5);
        const RewardDicts gained = books.Gained();
        std::map<RarityType, int> dealt;
        for (const auto& [unit, cards] : gained.unit)
            dealt[UnitDataManager::Instance()->GetUnitData(unit)->rarityType] += cards;
        CHECK(CardsIn(gained) == 5);
        // The tenth card brings a legendary one and the fiftieth an eternal one. At 15 cards there
        // is neither, at 50 both come in the same five.
        CHECK(dealt[RarityType::Legendary] == (opened % 10 == 0 ? 1 : 0));
        CHECK(dealt[RarityType::Eternal] == (opened % 50 == 0 ? 1 : 0));
    }
}

TEST_CASE("the till itself counts ads and gives a free chest once, whoever has ordered") {
    TestGame game(EarlyPlayer());
    const Books books;
    ShopOrder order{.priceType = ShopResourceType::Ads, .rewards = {ShopInfo{ShopResourceType::Coin, 7}}};
    // Pays with every second ad. The first gives nothing, the second 7 gold, and the third starts
    // a new round and again gives nothing.
    order.adRound = {"round", 2};
    for (const char* gained : {"", "1:7", "1:7"}) {
        ShopManager::Instance().ShowAdOfRound(order, {});
        game.Run(2);
        CHECK(Summed(books.Gained()) == gained);
    }
    order.priceType = ShopResourceType::Free;
    order.isFullFree = true;
    ShopManager::Instance().OnShopButtonClick(order);
    // The same free order a second time must add nothing: 7 from the ads and 7 from one chest
    // order make 14.
    ShopManager::Instance().OnShopButtonClick(order);
    CHECK(Summed(books.Gained()) == "1:14");
}

TEST_CASE("the gold show waits behind a wheel while there is no ad") {
    TestGame game(EarlyPlayer());
    OpenShop(game);
    for (const bool isReady : {false, true}) {
        OstrelKit::Ads().isReady = isReady;
        // The shop stays open, so the button has to follow the supply of ads by itself.
        game.Run(0.1f);
        CHECK(Named("SpecialCoin/Watch/Cover/Wheel").IsActive() == !isReady);
    }
}

TEST_CASE("the till compares a price as it is and rounds it half to even; what gives nothing costs nothing") {
    TestGame game(EarlyPlayer());
    const struct {
        float price;
        int gems;
        ShopResourceType goods;
        // Two gems don't buy what costs 2.5, although the rounded price would be 2. With three
        // gems the purchase goes through and takes 2, while 3.5 takes 4. The last order has a
        // price but gives nothing here, so the gem stays.
        const char* gained;
    } cases[] = {{2.5f, 2, ShopResourceType::Coin, ""},
                 {2.5f, 3, ShopResourceType::Coin, "1:7 3:-2"},
                 {3.5f, 4, ShopResourceType::Coin, "1:7 3:-4"},
                 {1, 9, ShopResourceType::NoAds24Hours, ""}};
    for (const auto& [price, gems, goods, gained] : cases) {
        SetBalance(Gems, gems);
        const Books books;
        ShopManager::Instance().OnShopButtonClick(
            {.priceType = ShopResourceType::Gems, .price = price, .rewards = {ShopInfo{goods, 7}}});
        CHECK(Summed(books.Gained()) == gained);
    }

    DiscountUI& badge = Scenes::Active()->Object().AddChild("Badge").Add<DiscountUI>();
    // 1 instead of 8 saves 87.5 percent, shown as 88, and 5 for 2 is a value of 250 percent. A
    // zero to divide by gives 0.
    CHECK(badge.Percentage(1, 8) == 88);
    CHECK(badge.Value(2, 5) == 250);
    CHECK(badge.Percentage(5, 0) == 0);
    CHECK(badge.Value(0, 5) == 0);
}

TEST_CASE("where ads come by themselves the shop offers to end them, once") {
    TestGame game(EarlyPlayer());
    CHECK(!Named("Sections/Content/NoAds").IsActive());
    // These are two different objects whose names differ by one letter. Both are set, and the
    // REQUIRE makes sure that ads would really come before the offer is tested.
    AdsInterstitialConfig::Instance().canShowAds = true;
    AdInterstitialConfig::Instance().UnlockChapter = 0;
    REQUIRE(AdInterstitialConfig::CanShowAdInterstitial(AdInterstitialPlacement::WaveComplete));
    OpenShop(game);
    const Books books;
    Press(game, Named("NoAds/Offer/Take"));
    // Ordered once more past the button, the pack must not pay its 30 gems again.
    ShopManager::Instance().OnShopButtonClick(ShopOrder::Of(*Content::Get<ShopProductData>("shop/products/NoAdsPack")));
    CHECK(Summed(books.Gained()) == "3:30");
    CHECK(game.Shows("Activated"));
    CHECK(!AdInterstitialConfig::CanShowAdInterstitial(AdInterstitialPlacement::WaveComplete));
}

TEST_CASE("a paused battle's gem shop sells gems, and tells once when it has closed") {
    TestGame game(EarlyPlayer());
    game.Open("Battle");
    struct Waiter : Tracked {
        void OnHide() { ++closings; }
        int closings = 0;
    } waiter;
    GemShop::OnPopUpPanelHideEvent.Add<&Waiter::OnHide>(&waiter);
    SetBalance(Gold, 800);
    // With time standing still, the panel must still open, take taps and close.
    Time::SetScale(0);
    const Books books;
    GemShop::Open();
    game.Tap("750");
    CHECK(Summed(books.Gained()) == "1:-750 3:15");
    // A purchase leaves the shop open and must not raise the event; closing it raises it once.
    CHECK(waiter.closings == 0);
    game.Tap("Close");
    game.Run(0.5f);
    CHECK(waiter.closings == 1);
}
