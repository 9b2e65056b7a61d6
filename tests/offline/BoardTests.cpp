#include "TestIdle.h"
#include "battle/DragGuide.h"
#include "config/ConfigManager.h"
#include "config/tables/TaskTables.h"
#include "input/Pointer.h"
#include "offline/board/OfflineBattleProgressSaver.h"
#include "render/Display.h"
#include "services/sdk/OstrelKit.h"

static std::vector<Cell*> FreeCells() {
    std::vector<Cell*> cells;
    for (Cell& cell : Living(GridManager::Instance()->AllCells))
        if (cell.IsPlacable && !cell.IsOccupied) cells.push_back(&cell);
    return cells;
}

// The lobby with these offers on every day's board, and then that board.
struct WithOffers : TestIdle {
    explicit WithOffers(std::vector<std::string> offers, std::string design = "offline/boards/Wednesday") {
        OfflineSystemData::SetGridList(std::vector<OfflineGridInfo>(7, {0, design, offers}));
        Open("Lobby");
        Enter();
    }
};

TEST_CASE("on each day of the week the first visit teaches three drags, and ends with a board that earns") {
    for (int day = 0; day < 7; ++day) {
        CAPTURE(day);
        DataFolder::DeleteAll();
        TestIdle idle(TestIdle::Player(day, false));
        idle.Tap("Got it");
        const DragGuide& guide = *DragGuide::Instance();
        int drags = 0;
        for (; idle.RunUntil([&] { return guide.TargetItem(); }, 3); ++drags) {
            idle.Drag(TestRun::On(*guide.TargetItem()), TestRun::On(*guide.TargetCell()));
            idle.Run(0.3f);
            REQUIRE(drags < 3);
        }
        CHECK(drags == 3);
        CHECK(idle.Start() > 0);
        idle.Run(20);  // its towers fire at the boss
    }
}

// Moves one piece after the other to where it earns the most.
static void Improve(const std::vector<Ref<PlacableItem>>& pieces) {
    for (PlacableItem& piece : Living(pieces)) {
        const auto rateOn = [&piece](Cell& cell) {
            piece.OnSelect();
            piece.OnPlaceOnCell(cell);
            GridManager::Instance()->UpdateNow();
            return TestIdle::Rate();
        };
        Cell* best = piece.MyCell;
        float bestRate = TestIdle::Rate();
        for (Cell* cell : FreeCells())
            if (const float rate = rateOn(*cell); rate > bestRate) {
                best = cell;
                bestRate = rate;
            }
        rateOn(*best);
    }
}

TEST_CASE("each day's offers can all be placed, and thought earns far more with them than none") {
    int daysWithBouncersOnRoad = 0;  // where each earns a little more
    for (int day = 0; day < 7; ++day) {
        CAPTURE(day);
        DataFolder::DeleteAll();
        TestIdle idle(TestIdle::Player(day));
        std::vector<Ref<PlacableItem>> pieces;
        for (size_t slot = 0; slot < 3; ++slot)
            while (PlacableItem* piece = idle.Offer(slot)) {
                const auto cells = FreeCells();
                Cell* cell = cells[pieces.size() * 11 % cells.size()];
                idle.Move(*piece, *cell);
                REQUIRE(idle.RunUntil([&] { return piece->MyCell == cell; }));
                pieces.emplace_back(piece);
                idle.Run(0.5f);
            }
        CHECK(pieces.size() == OfflineSystemData::GridList()[static_cast<size_t>(day)].UnitList.size());
        const float careless = idle.Rate();
        for (int round = 0; round < 3; ++round) Improve(pieces);
        CHECK(idle.Rate() > 2 * careless);
        float& bonus = ConfigManager::GetConfig<OfflineConst>()->BounceCountAddDPS;
        const float usual = std::exchange(bonus, 1e6f), before = idle.Rate();
        GridManager::Instance()->UpdateNow();
        daysWithBouncersOnRoad += idle.Rate() > before + 1e5f;
        bonus = usual;
        GridManager::Instance()->UpdateNow();
        idle.Run(1);
        const float rate = idle.Start();

        idle.Reopen(60);  // tails, levels and bouncers come back as they were
        CHECK(idle.Rate() == doctest::Approx(rate));
        CHECK(!idle.Offer(0));
        idle.Run(30);
    }
    CHECK(daysWithBouncersOnRoad > 0);
}

TEST_CASE("offers that make no sense are left out, and a design that doesn't exist gives way to the game's own") {
    SUBCASE("offers") {
        WithOffers idle({"", "1:3:units/Turret", "1:9:units/Turret:0:1", "1:3:units/Nothing:0:1",
                         "1:3:units/Turret:0:99", "0:1_0:battle/BouncerRightUp:0:1", "1:3:scenes/Lobby:0:1",
                         "1:3:../../x:0:1", "1:3:units/Turret:0:2"});
        CHECK(!idle.Offer(1));
        CHECK(idle.StartWithOneTower() > 0);
    }
    SUBCASE("design") {
        WithOffers idle({}, "offline/boards/Someday");
        CHECK(idle.StartWithOneTower() > 0);
    }
}

TEST_CASE("a piece for an ad is placed only when the ad was watched") {
    WithOffers idle({"1:3:units/Turret:1:1"});
    OstrelKit::Ads().isCompleted = false;
    idle.Place(0, 1, 6);
    idle.Run(5);
    CHECK(idle.Towers() == 0);
    OstrelKit::Ads().isCompleted = true;
    idle.Place(0, 1, 6);
    idle.Run(5);
    CHECK(idle.Towers() == 1);
    CHECK(!idle.Offer(0));
}

TEST_CASE("a piece flies back when another window comes during its drag") {
    TestIdle idle;
    Pointer::Press(TestRun::On(*idle.Offer(0)));
    idle.Run(0.1f);
    Pointer::MoveTo(TestRun::Below(*GridManager::Instance()->At(1, 6)));
    idle.Run(0.2f);
    Pointer::Release();  // as the window does it
    Display::OnAwayEvent.Raise(true);
    idle.Run(0.5f);
    Display::OnAwayEvent.Raise(false);
    CHECK(idle.Towers() == 0);
    CHECK(idle.Offer(0));
}

TEST_CASE("equal offers merge, a running board can't be touched, and its offers stay used") {
    WithOffers idle({"1:3:units/Turret:0:1", "1:3:units/Turret:0:1", "1:1:units/Bomb:0:1"});
    idle.Place(0, 1, 6);
    const float single = idle.Rate();
    idle.Place(1, 1, 6);
    idle.Run(1);
    CHECK(idle.Towers() == 1);
    CHECK(idle.Start() > single);
    idle.Run(2);

    const GridManager& board = *GridManager::Instance();
    idle.Move(*board.At(1, 6)->CellBlock->Get<PlacableItem>(), *board.At(3, 6));
    CHECK(!board.At(3, 6)->CellBlock);
    idle.Tap("Home");
    idle.WaitForScene();
    idle.Enter();
    idle.Tap("Rearrange");
    CHECK(idle.Offer(0));
    CHECK(!idle.Offer(1));
}

TEST_CASE("a model arrangement, where there is one, is built like a saved board") {
    TestIdle idle;
    auto& saver = *Find<OfflineBattleProgressSaver>();
    saver.LoadGuide();
    CHECK(!saver.IsPreviousSavedGameAvailable());

    Content::Put(
        "offline/PlayerGridArrangementData.json",
        R"({"items": [{"blockType": "Unit", "uniqueId": 1, "tailDirections": ["Left"], "row": 1, "col": 6}]})");
    saver.LoadGuide();
    Content::Remove("offline/PlayerGridArrangementData");
    GridManager::Instance()->GenerateInitialGrid(&saver);
    idle.Run(1);
    CHECK(idle.Towers() == 1);
    CHECK(idle.Rate() > 0);
}
