#include "TestBattle.h"
#include "base/Random.h"
#include "battle/CoinManager.h"
#include "battle/PlacementSystem.h"
#include "battle/WallManager.h"
#include "battle/board/BallConfig.h"
#include "battle/board/BreakableBlock.h"
#include "battle/board/Cell.h"
#include "battle/board/DPSManager.h"
#include "battle/board/GridData.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/UiResumeUnfinishedGame.h"
#include "battle/shop/InGameShopBestItemSelector.h"
#include "battle/shop/InGameShopConfig.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "battle/shop/UiBallPurchaseOption.h"
#include "config/level/LevelDataContainer.h"
#include "config/tables/CampaignTables.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "rewards/ResourceManager.h"
#include "skills/RunValues.h"
#include "toolkit/UniqueKey.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Touch.h"
#include "ui/Widgets.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"
#include <set>

// A battle whose shop is open and has filled its slots.
struct TestShop : TestBattle {
    explicit TestShop(int chapter = 1, int stage = 0, uint64_t seed = 1) : TestBattle(chapter, stage, seed) {
        RunUntil(GameState::Shop);
        Wait();
    }
    void Wait(float seconds = 1) { world.Run(seconds, 0.02f); }
    void SetCoins(float amount) {
        CoinManager& coins = *CoinManager::Instance();
        coins.ReduceCoin(coins.CurrentCoinAmount(), true);
        coins.AddCoin(amount);
    }
    static UIOptionItem& Slot(size_t i) { return *UIOptionPanel::Instance()->GetUIOptionItems()[i]; }
    static Cell& FreeCell() {
        for (Cell& cell : Living(GridManager::Instance()->AllCells))
            if (cell.IsPlacable && !cell.IsOccupied) return cell;
        throw std::runtime_error("the board is full");
    }
    static PlacableItem& Buy(size_t i) {
        PlacableItem& piece = *Slot(i).PlacableItem();
        piece.OnSelect();
        piece.OnPlaceOnCell(FreeCell());
        return piece;
    }
    PlacableItem& PlaceTower() {  // right of the ball's fall, reaching into it
        const GridManager& board = *GridManager::Instance();
        PlacableItem& tower = logic->SpawnUnitWithTail(*logic->GetAllEquippedUnits()[0], Direction::Left);
        tower.Object().SetActive(true);
        tower.OnPlaceOnCell(*board.Grid[2][static_cast<size_t>(board.BallSpawnCell()->Column) + 1]);
        tower.OnPurchase();
        Wait();
        return tower;
    }
    void Drag(const PlacableItem& piece, const Cell& to) {  // pieces hang one unit above the finger
        Pointer::Press(Camera::Main()->ToScreen(piece.WorldPosition()));
        Wait(0.1f);
        Pointer::MoveTo(Camera::Main()->ToScreen(to.WorldPosition() - Vector{0, 1}));
        Wait(0.4f);
        Pointer::Release();
        Wait();
    }
    static CellBlock* Lay(const char* design) {
        return Content::Get<CellDesignData>(design)->SpawnBlock(FreeCell(), FreeCell().Object());
    }
    void WatchAds() { StudioHelper::ShouldSkipRV = true; }
    ~TestShop() { StudioHelper::ShouldSkipRV = false; }

    Ref<UIOptionPanel> panel = UIOptionPanel::Instance();
    Ref<InGameShopLogic> logic = InGameShopLogic::Instance();
};

static int CountUnits(const std::vector<Ref<PlacableItem>>& pieces) {
    return static_cast<int>(
        std::ranges::count_if(pieces, [](const PlacableItem* piece) { return piece->blockType == BlockType::Unit; }));
}
static size_t CountPieces() { return World::Current().Root().GetAllInChildren<PlacableItem>(false).size(); }

TEST_CASE("the shop first offers what the level has in store, in that order") {
    TestShop shop(0, 0);
    const auto& planned =
        LevelProgressManager::GetLevelConfigByLevelData(LevelProgressManager::Instance()->GetCurrentLevelData())
            ->PredefinedCellBlockList;
    REQUIRE(planned.size() >= 6);
    for (size_t first : {0u, 3u}) {
        for (size_t i = 0; i < 3; ++i) {
            const PlacableItem& piece = *shop.Slot(i).PlacableItem();
            CHECK(piece.UniqueKey() == planned[first + i].CellBlock->Sample().Get<PlacableItem>()->UniqueKey());
            if (const auto* unit = piece.Get<UnitCommon>())
                CHECK(unit->GetTailDirections() == planned[first + i].TailDirectionList);
        }
        shop.panel->OnReroll();
    }
}

TEST_CASE("a run without plans begins with a bouncer that turns the balls where they enter, and with towers beside "
          "their road") {
    for (const uint64_t seed : {1, 2, 3, 4, 5}) {
        TestShop shop(1, 0, seed);
        const auto wanted = [&] {  // in the column of the entry pipe, towards the middle
            const Cell& entry = *GridManager::Instance()->BallSpawnCell();
            REQUIRE(entry.CellBlock->FlowDirection == Direction::Down);
            return entry.Column == 1 ? Direction::RightUp : Direction::LeftUp;
        }();
        std::multiset<Direction> bouncers;
        for (size_t i = 0; i < 3; ++i) {
            const PlacableItem& piece = *shop.Slot(i).PlacableItem();
            if (piece.IsBouncer()) bouncers.insert(piece.ReferenceDirection);
            else
                CHECK_MESSAGE((piece.Get<UnitCommon>()->GetTailDirections()[0] == Direction::Left ||
                               piece.Get<UnitCommon>()->GetTailDirections()[0] == Direction::Right),
                              "the ball falls straight down");
        }
        CHECK(bouncers.contains(wanted));
        CHECK(bouncers.size() <= 2);
    }
}

TEST_CASE("later rolls offer fewer units when many stand on the board, never the same bouncer twice, and no unit of "
          "the last roll") {
    TestShop shop;
    LevelDataContainer::Instance().TooManyUnitsCheck = true;
    InGameUnitPriceConfig::Instance().tierTwoAvailableChapterIndex =
        InGameUnitPriceConfig::Instance().tierFourAvailableChapterIndex = 99;
    WaveManager::Instance()->CurrentWaveIndex = 2;
    shop.SetCoins(1000);
    for (int i = 0; i < 6; ++i)
        shop.logic->SpawnUnitWithTail(*shop.logic->GetAllEquippedUnits()[0], Direction::Up)
            .OnPlaceOnCell(shop.FreeCell());

    std::array<int, 4> rollsByUnits{};
    std::set<const UniqueKey*> lastUnits;
    constexpr int Rolls = 3000;
    for (int roll = 0; roll < Rolls; ++roll) {
        const auto pieces = shop.logic->GetOptionsList();
        REQUIRE(pieces.size() == 3);
        ++rollsByUnits[static_cast<size_t>(CountUnits(pieces))];
        std::set<const UniqueKey*> units, bouncers;
        for (PlacableItem& piece : Living(pieces)) {
            if (piece.IsBouncer()) CHECK(bouncers.insert(piece.UniqueKey()).second);
            else {
                CHECK(!lastUnits.contains(piece.UniqueKey()));
                units.insert(piece.UniqueKey());
            }
            DestroyNow(piece.Object());
        }
        lastUnits = units;
    }
    CHECK(rollsByUnits[0] / double(Rolls) == doctest::Approx(0.09).epsilon(0.2));
    CHECK(rollsByUnits[1] / double(Rolls) == doctest::Approx(0.56).epsilon(0.1));
    CHECK(rollsByUnits[2] / double(Rolls) == doctest::Approx(0.35).epsilon(0.1));
}

TEST_CASE("the board's own pieces count among the player's, and so does one that the ice lets go") {
    TestShop shop;
    const CellBlock* bouncer = shop.Lay("layouts/pieces/BouncerRightUp");
    auto* ice = dynamic_cast<BreakableBlock*>(shop.Lay("layouts/pieces/FrozenTurret"));
    const Ref<CellBlock> frozen = ice->InsideCellBlock;
    const GridManager& board = *GridManager::Instance();
    CHECK(board.Pieces(BlockType::Unit).empty());
    ice->OnBreak();
    REQUIRE(board.Pieces(BlockType::Unit).size() == 1);
    CHECK(board.Pieces(BlockType::Unit)[0] == frozen.Get());
    const size_t bouncers = board.Pieces(BlockType::Bouncer).size();

    DestroyNow(bouncer->Object());
    DestroyNow(frozen->Object());
    CHECK(board.Pieces(BlockType::Bouncer).size() == bouncers - 1);
    CHECK(board.Pieces(BlockType::Unit).empty());
}

TEST_CASE("a tower that the ice has let go takes its twin in where it stands") {
    TestShop shop;
    auto& ice = dynamic_cast<BreakableBlock&>(*shop.Lay("layouts/pieces/FrozenTurret"));
    const CellBlock& tower = *ice.InsideCellBlock;
    const Cell& cell = *ice.MyCell;
    PlacableItem& twin = shop.logic->SpawnUnitWithTail(*tower.Get<UnitCommon>()->UnitData, Direction::Up);
    shop.Slot(0).SetupItem(twin, {.ResourceType = ResourceType::InGameCurrency, .Cost = 1});
    shop.Wait();
    shop.Drag(twin, cell);
    CHECK(tower.MergableItem->Level() == 1);
    ice.OnBreak();
    shop.Drag(twin, cell);
    CHECK(tower.MergableItem->Level() == 2);
}

TEST_CASE("what a piece costs") {
    TestShop shop;
    InGameShopUnitDealManager& deals = shop.logic->inGameShopUnitDealManager;
    struct {
        int price, percent, copies, level;
        ResourceType money;
        int cost;
    } cases[] = {
        {50, 20, 2, 1, ResourceType::InGameCurrency, 72}, {100, 10, 3, 1, ResourceType::InGameCurrency, 133},
        {10, 30, 1, 1, ResourceType::InGameCurrency, 12},  // 1.3 is a little less as a float
        {55, 20, 2, 4, ResourceType::Gem_Purple, 46},     {50, 20, 2, 2, ResourceType::None, 0},
        {50, 20, 2, 3, ResourceType::InGameCurrency, 72},
    };
    const auto& deck = shop.logic->GetAllEquippedUnits();
    for (const auto& [price, percent, copies, level, money, cost] : cases) {
        const UnitData& kind = *deck[static_cast<size_t>(copies)];
        while (deals.UnitPlaceOnGridCount(kind.UniqueKey->UniqueId()) < copies)
            deals.OnUnitPlaceOnGrid(kind.UniqueKey->UniqueId());
        InGameUnitPriceConfig::Instance().towerAmountIncreasePercentPerPurchase = percent;
        PlacableItem& piece = shop.logic->SpawnUnitWithTail(kind, Direction::Up, level);
        piece.Price = price;
        const InGameUnitPurchaseInfo info = deals.GetPlaceableItemPrice(piece);
        CHECK(info.ResourceType == money);
        CHECK(info.Cost == cost);
        CHECK(info.IsForAd() == (level == 2));
    }
}

TEST_CASE("merged units are offered no sooner than some ordinary ones have been, and as one that fits the board") {
    TestShop shop;
    InGameUnitPriceConfig& config = InGameUnitPriceConfig::Instance();
    config.tierTwoPurchaseWithAdChancePercentage = config.tierFourPurchaseWithHardCurrencyChancePercentage = 200;
    config.tierTwoAvailableChapterIndex = config.tierFourAvailableChapterIndex = 0;
    config.tierFourAvailableStageIndex = 0;
    config.tierTwoUnitSpawnThreshold = 3;
    config.tierFourUnitSpawnThreshold = 2;
    std::string levels;
    for (int i = 0; i < 9; ++i)
        levels += Text(shop.logic->inGameShopUnitDealManager.SpawnUnit()->MergableItem->Level());
    CHECK(levels == "114214124");

    config.tierFourAvailableChapterIndex = 99;
    for (int i = 0; i < 9; ++i) CHECK(shop.logic->inGameShopUnitDealManager.SpawnUnit()->MergableItem->Level() != 4);

    InGameShopConfig::Instance().isForthOptionAvailable = true;  // they have a slot of their own then
    for (int i = 0; i < 9; ++i) CHECK(shop.logic->inGameShopUnitDealManager.SpawnUnit()->MergableItem->Level() == 1);
    CHECK(shop.logic->inGameShopUnitDealManager.SpawnFourthUnit()->MergableItem->Level() == 2);
}

TEST_CASE("the best unit is a twin of one on the board, or reaches into the road from the best free place beside it") {
    TestShop shop;
    Random::Script({0.2f});
    // Right of the ball's fall.
    CHECK(InGameShopBestItemSelector::GetBestUnit(*shop.logic, 2).TailDirection == Direction::Left);

    PlacableItem& placed = shop.logic->SpawnUnitWithTail(*shop.logic->GetAllEquippedUnits()[3], Direction::Down, 2);
    placed.OnPlaceOnCell(shop.FreeCell());
    Random::Script({0.9f});
    const UnitWithTailDirection twin = InGameShopBestItemSelector::GetBestUnit(*shop.logic, 2);
    CHECK(twin.Unit == shop.logic->GetAllEquippedUnits()[3]);
    CHECK(twin.TailDirection == Direction::Down);
    DestroyNow(placed.Object());
    Random::Script({0.9f});
    CHECK(InGameShopBestItemSelector::GetBestUnit(*shop.logic, 2).TailDirection == Direction::Left);
}

TEST_CASE("a piece is paid when it lands on the board, and belongs to the player") {
    TestShop shop;
    shop.SetCoins(200);
    const int price = shop.Slot(0).CurrentPrice();
    PlacableItem& piece = shop.Buy(0);
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == static_cast<float>(200 - price));
    CHECK(piece.IsPurchased);
    CHECK(!shop.Slot(0).PlacableItem());
    shop.Wait();
    CHECK(piece.Object().WorldScale().x == doctest::Approx(1));
    CHECK((piece.WorldPosition() - piece.MyCell->WorldPosition()).Length() < 0.01f);

    shop.panel->Hide();
    shop.Wait();
    CHECK(CountPieces() == 1);
}

TEST_CASE("a dropped offer stays on the board only if there is room, and coins, gems or an ad pay for it") {
    using enum ResourceType;
    struct {
        std::string name;
        InGameUnitPurchaseInfo price;
        bool watchesAds, isCellTaken, isBought;
        int coinsLeft, gemsLeft;
    } cases[] = {
        {"enough coins", {InGameCurrency, 30}, false, false, true, 0, 20},
        {"too few coins", {InGameCurrency, 31}, true, false, false, 30, 20},
        {"onto another piece", {InGameCurrency, 30}, false, true, false, 30, 20},
        {"enough gems", {Gem_Purple, 20}, false, false, true, 30, 0},
        {"too few gems", {Gem_Purple, 21}, true, false, false, 30, 20},
        {"an ad", {None, 0}, true, false, true, 30, 20},
        {"no ad to be had", {None, 0}, false, false, false, 30, 20},
    };
    for (const auto& [name, price, watchesAds, isCellTaken, isBought, coinsLeft, gemsLeft] : cases) {
        CAPTURE(name);
        TestShop shop;
        shop.SetCoins(30);
        ResourceManager& resources = *ResourceManager::Instance();
        resources.SubtractResource(Gem_Purple, resources.GetRemainingAmount(Gem_Purple),
                                   Transaction::PlacementType::none);
        resources.AddResource(Gem_Purple, 20, Transaction::PlacementType::none);
        StudioHelper::OnRequestAd.RemoveAll();
        if (watchesAds) shop.WatchAds();
        const Cell& cell = isCellTaken ? *shop.Lay("layouts/pieces/BouncerRightUp")->MyCell : shop.FreeCell();
        PlacableItem& piece = shop.logic->SpawnUnitWithTail(*shop.logic->GetAllEquippedUnits()[0], Direction::Up);
        shop.Slot(0).SetupItem(piece, price);
        shop.Wait();
        const Vector inSlot = piece.WorldPosition();

        shop.Drag(piece, cell);
        CHECK(static_cast<bool>(Interface::FindShown("More gems?")) == (name == "too few gems"));
        CHECK(static_cast<bool>(Interface::FindShown("Not enough coins")) == (name == "too few coins"));
        if (name == "too few gems") {  // the offer waits where it was dropped until the gem shop closes
            Interface::Tap(*Interface::FindShown("Close"));
            shop.Wait();
        }
        CHECK((cell.CellBlock == &piece) == isBought);
        CHECK((piece.WorldPosition() - (isBought ? cell.WorldPosition() : inSlot)).Length() < 0.01f);
        CHECK(CoinManager::Instance()->CurrentCoinAmount() == static_cast<float>(coinsLeft));
        CHECK(resources.GetRemainingAmount(Gem_Purple) == gemsLeft);
    }
}

TEST_CASE("who buys all offers gets new ones for nothing, but later rerolls cost more") {
    TestShop shop;
    shop.SetCoins(500);
    const int price = shop.Slot(0).CurrentPrice() + shop.Slot(1).CurrentPrice() + shop.Slot(2).CurrentPrice();
    for (size_t i = 0; i < 3; ++i) shop.Buy(i);
    for (size_t i = 0; i < 3; ++i) CHECK(shop.Slot(i).PlacableItem());
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == static_cast<float>(500 - price));
    CHECK(shop.panel->GetTotalReRollCount() == 1);

    InGameShopConfig& config = InGameShopConfig::Instance();
    config.RerollCost = 10;
    config.RerollCostIncrease = 2.5f;
    config.MaxRerollCost = 19;
    CHECK(shop.panel->GetCurrentAmountForReRoll() == 13);
    auto& reroll = *shop.panel->Object().FindChild("Canvas/Band/Reroll")->Get<Button>();
    reroll.Click();  // before he has seen the new ones
    shop.Wait(0.6f);
    for (int doubleTap = 0; doubleTap < 2; ++doubleTap) reroll.Click();
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == static_cast<float>(500 - price - 13));
    shop.panel->OnReroll();
    CHECK(shop.panel->GetCurrentAmountForReRoll() == 18);
    RunValues::Current().LuckChancePercent = 101;
    shop.panel->OnReroll();
    CHECK(shop.panel->GetCurrentAmountForReRoll() == 9);
    RunValues::Current().LuckChancePercent = 0;
    config.IncreaseRerollCost = false;
    shop.panel->OnReroll();
    CHECK(shop.panel->GetCurrentAmountForReRoll() == 10);

    shop.SetCoins(9);
    const Ref<PlacableItem> offered = shop.Slot(0).PlacableItem();
    shop.panel->OnClickReroll();
    CHECK(shop.Slot(0).PlacableItem() == offered);
}

TEST_CASE("an offer that is too expensive goes back; an ad keeps it until the coins are there") {
    TestShop shop;
    InGameUnitPriceConfig::Instance().unitLockChapterIndex = 0;
    shop.SetCoins(0);
    UIOptionItem& slot = shop.Slot(1);
    const Ref<PlacableItem> piece = slot.PlacableItem();
    CHECK(!piece->CanBePlaced);
    REQUIRE(slot.IsLockedRvAvailable());

    shop.WatchAds();
    slot.OnLockButtonClick();
    CHECK(slot.IsLocked());
    const size_t pieces = CountPieces();
    shop.panel->OnReroll();
    shop.panel->Hide();
    shop.Wait();
    shop.panel->Show();
    shop.Wait();
    CHECK(slot.PlacableItem() == piece);
    CHECK(CountPieces() == pieces);  // what was drawn for its slot is gone

    CoinManager::Instance()->AddCoin(static_cast<float>(slot.CurrentPrice()));
    CHECK(!slot.IsLocked());
    CHECK(piece->CanBePlaced);
    shop.panel->OnReroll();
    shop.Wait();
    CHECK(!piece);
}

TEST_CASE("luck halves the price of what is paid, and gems are paid too") {
    TestShop shop;
    shop.SetCoins(100);
    UIOptionItem& slot = shop.Slot(0);
    slot.SetupItem(shop.logic->SpawnUnitWithTail(*shop.logic->GetAllEquippedUnits()[0], Direction::Up, 4),
                   {.ResourceType = ResourceType::Gem_Purple, .Cost = 21});
    slot.InItLuckDiscount(true);
    CHECK(slot.CurrentPrice() == 10);
    CHECK(slot.IsShortOfGems());
    const SceneObject& ownGems = *shop.panel->Object().FindChild("Canvas/Band/Ball/OwnGems");
    CHECK(ownGems.IsActive());
    ResourceManager& resources = *ResourceManager::Instance();
    resources.AddResource(ResourceType::Gem_Purple, 25 - resources.GetRemainingAmount(ResourceType::Gem_Purple),
                          Transaction::PlacementType::none);
    CHECK(!slot.IsShortOfGems());
    shop.Wait();
    shop.Buy(0);
    CHECK(resources.GetRemainingAmount(ResourceType::Gem_Purple) == 15);
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == 100);
    CHECK(!ownGems.IsActive());
}

TEST_CASE("an offer that luck has made cheaper keeps its price while an ad keeps the offer") {
    TestShop shop(2);
    shop.SetCoins(100);
    UIOptionItem& slot = shop.Slot(0);
    slot.SetupItem(shop.logic->SpawnUnitWithTail(*shop.logic->GetAllEquippedUnits()[0], Direction::Left),
                   {.ResourceType = ResourceType::InGameCurrency, .Cost = 28});
    slot.InItLuckDiscount(true);
    shop.SetCoins(10);
    REQUIRE(slot.IsLockedRvAvailable());
    slot.Lock();
    shop.panel->OnReroll();
    CHECK(slot.IsLocked());
    shop.SetCoins(20);
    CHECK(!slot.IsLocked());
    CHECK(slot.PlacableItem()->CanBePlaced);
    CHECK(slot.CurrentPrice() == 14);
}

TEST_CASE("a shop that closes before it is open offers nothing") {
    TestShop shop;
    shop.panel->Hide();
    shop.Wait();
    shop.panel->Show();
    shop.Wait(0.1f);
    SUBCASE("for the fight") { shop.panel->Hide(); }
    SUBCASE("since the run is over") { GameManager::Instance()->OnGameEnd(false); }
    shop.Wait();
    CHECK(CountPieces() == 0);
}

TEST_CASE("a piece that still hangs on the finger when the shop closes is gone") {
    TestShop shop;
    const Vector place = Camera::Main()->ToScreen(shop.Slot(0).PlacableItem()->WorldPosition());
    Pointer::Press(place);
    shop.Wait(0.1f);
    Pointer::MoveTo(place + Vector{0, 500});
    shop.Wait(0.1f);
    CHECK(PlacementSystem::Instance()->DraggedItem() == shop.Slot(0).PlacableItem());
    shop.panel->OnFight();
    Pointer::Release();
    shop.Wait();
    CHECK(!PlacementSystem::Instance()->DraggedItem());
    CHECK(CountPieces() == 0);
}

TEST_CASE("the fight can begin once something would fire") {
    TestShop shop;
    const auto& fight = *Interface::FindShown("Fight")->Get<Button>();
    CHECK(!fight.IsInteractable());
    PlacableItem& tower = shop.PlaceTower();
    CHECK(fight.IsInteractable());

    tower.CanBeDragged = true;
    Pointer::Press(Camera::Main()->ToScreen(tower.WorldPosition()));
    shop.Wait(0.1f);
    Pointer::MoveTo({100, 1500});
    GridManager::Instance()->OnGridUpdate();  // something else has changed meanwhile
    shop.Wait();
    CHECK(!fight.IsInteractable());
    Pointer::Release();  // it flies back
    shop.Wait();
    CHECK(fight.IsInteractable());

    Destroy(tower.Object());
    GridManager::Instance()->OnGridUpdate();
    shop.Wait();
    CHECK(!fight.IsInteractable());
}

TEST_CASE("seconds that a card grants between two waves begin with the next one") {
    TestShop shop;
    UnitCommon& tower = *shop.PlaceTower().Get<UnitCommon>();
    const auto lasting = [&] {
        return WallManager::Instance()->IsShieldActive() + tower.IsInstaShootActive + GridManager::IsBallBoostActive;
    };
    WallManager::Instance()->ActivateShield(1);
    tower.ActivateInstaShot(1);
    GridManager::Instance()->BoostAllBalls(1);
    shop.Wait(3);
    shop.panel->OnFight();
    shop.Wait(0.3f);
    CHECK(lasting() == 3);
    shop.Wait(1);
    CHECK(lasting() == 0);
}

TEST_CASE("more balls cost coins, once gems, and before the last wave once an ad, until there are enough") {
    TestShop shop;
    BallConfig& config = BallConfig::Instance();
    config.MaxBallCount = 5;
    config.extraBallResources = {{ResourceType::InGameCurrency, {10, 20}}, {ResourceType::Gem_Purple, {5, 6, 7}}};
    ResourceManager& resources = *ResourceManager::Instance();
    resources.SubtractResource(ResourceType::Gem_Purple, resources.GetRemainingAmount(ResourceType::Gem_Purple),
                               Transaction::PlacementType::none);
    const auto ballsAfterClick = [&](float secondsSinceLast = 0.6f) {
        shop.Wait(secondsSinceLast);
        auto& button = *shop.panel->uiBallPurchaseOption->Get<Button>();
        button.OnPress({});
        button.OnRelease({});
        button.OnClick();
        return GridManager::Instance()->BallCount;
    };
    shop.SetCoins(30);
    CHECK(ballsAfterClick() == 1);  // they would charge nothing
    shop.PlaceTower();
    CHECK(ballsAfterClick() == 2);
    CHECK(ballsAfterClick(0.3f) == 2);  // the button rests: a double tap buys one
    CHECK(ballsAfterClick() == 3);
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == 0);
    CHECK(ballsAfterClick() == 3);
    resources.AddResource(ResourceType::Gem_Purple, 100, Transaction::PlacementType::none);
    shop.SetCoins(20);
    shop.SetCoins(19);
    CHECK(ballsAfterClick() == 3);  // a tap that was meant for the coins takes no gems
    CHECK(ballsAfterClick() == 3);  // nor does the next one of whoever taps on
    CHECK(ballsAfterClick(1.1f) == 4);
    CHECK(resources.GetRemainingAmount(ResourceType::Gem_Purple) == 93);
    CHECK(ballsAfterClick() == 4);

    shop.WatchAds();
    WaveManager::Instance()->SetWaveIndex(99);
    APSManager::Instance()->RemainingAttemptCount = 0;
    CHECK(ballsAfterClick() == 5);
    CHECK(ballsAfterClick() == 5);
    shop.SetCoins(1000);
    CHECK(ballsAfterClick() == 6);
    CHECK(ballsAfterClick() == 6);
    CHECK(CoinManager::Instance()->CurrentCoinAmount() == 980);
}

TEST_CASE("a resumed run begins with the offers that it was left with") {
    TestShop shop;
    shop.SetCoins(1);
    const UnitData& unit = *shop.logic->GetAllEquippedUnits()[1];
    auto& saved =
        GameManager::Instance()->GameplayBattleProgressSaver->inGameShopOptionSaver.inGameShopOptionSaveItemInfos;
    saved = {{.id = unit.UniqueKey->UniqueId(),
              .tailDirections = {Direction::Right, Direction::Up},
              .level = 3,
              .isLocked = true,
              .purchaseResourceType = ResourceType::InGameCurrency,
              .cost = 44},
             {},
             {.id = 12345}};
    UiResumeUnfinishedGame::ResumeChoiceMade.Remove<&GameManager::InIt>(GameManager::Instance());
    UiResumeUnfinishedGame::ResumeChoiceMade.Raise(true);
    shop.panel->Hide();
    shop.panel->Show();
    shop.Wait();
    const PlacableItem* piece = shop.Slot(0).PlacableItem();
    REQUIRE(piece);
    CHECK(piece->UniqueKey() == unit.UniqueKey);
    CHECK(piece->MergableItem->Level() == 3);
    CHECK(piece->Get<UnitCommon>()->GetTailDirections() == std::vector{Direction::Right, Direction::Up});
    CHECK(shop.Slot(0).CurrentPrice() == 44);
    CHECK(shop.Slot(0).IsLocked());
    CHECK(!shop.Slot(1).PlacableItem());
    CHECK(!shop.Slot(2).PlacableItem());
}

TEST_CASE("a special unit has four tails, and is no merchant in the last two waves") {
    TestShop shop;
    const auto kindsWithWavesLeft = [&shop](int waves) {
        WaveManager::Instance()->CurrentWaveIndex = WaveManager::Instance()->TotalWaveCount() - waves;
        std::set<std::string> kinds;
        for (int draw = 0; draw < 20; ++draw) {
            const PlacableItem& unit = shop.logic->SpawnSpecialUnit();
            REQUIRE(unit.Get<UnitCommon>()->GetTailDirections().size() == 4);
            kinds.emplace(unit.UniqueKey()->FileName());
        }
        return kinds;
    };
    CHECK(kindsWithWavesLeft(3) == std::set<std::string>{"BallBooster", "Medic", "Merchant"});
    CHECK(kindsWithWavesLeft(2) == std::set<std::string>{"BallBooster", "Medic"});
}
