/*
 * Runs a board in simulated time and checks its layout, its balls and what pieces, rocks, sand,
 * boosts and waves do to them. A board is drawn as rows of characters with the ball entrance at E,
 * and At(row, column) counts from the top left. Run and Frame move time on, after which the checks
 * read the state of cells and balls. Where the way of a ball matters, a Witness collects its road
 * and speeds. The time scale and the config tables are not part of a board, so a case that changes
 * them also puts them back.
 */
#include "TestBoard.h"
#include "battle/board/BreakableBlock.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include <doctest/doctest.h>

TEST_CASE("a board is built from its design") {
    TestBoard battle({"...E...", ".......", ".......", ".......", "......."});
    const Vector first = battle.At(0, 0).WorldPosition();
    // Columns go right and rows go down, 1.14 apart: row 2, column 5 lies 5.7 to the right of the
    // first cell and 2.28 below it.
    CHECK((battle.At(2, 5).WorldPosition() - first - Vector{5 * 1.14f, -2 * 1.14f}).Length() < 0.0001f);
    // The board is centred on x = 0, so the fourth of seven columns lies exactly there.
    CHECK(battle.At(0, 3).WorldPosition().x == doctest::Approx(0));
    // The order is up, right, down, left, with null beyond the edge, so a corner has two
    // neighbours.
    CHECK(battle.At(0, 0).NeighborCells == std::vector<Ref<Cell>>{nullptr, battle.At(0, 1), battle.At(1, 0), nullptr});
    // The rows come first, in x, and the columns second, in y.
    CHECK(battle.board->GridSize() == Vector{5, 7});

    const auto& pipes = battle.board->Pipes();
    // The rim of 5 rows by 7 columns has 2 * 7 + 2 * 3 = 20 cells, and the entrance takes one of
    // them.
    CHECK(pipes.size() == 19);
    CHECK(std::ranges::count_if(pipes, [](CellBlock* pipe) { return pipe->Object().name == "CornerPipe"; }) == 4);

    const CellBlock& entry = *battle.At(0, 3).CellBlock;
    CHECK(entry.Object().rotation.AngleZ() == doctest::Approx(90));
    CHECK(entry.FlowDirection == Direction::Down);
    CHECK(Printed(entry.BounceDirection) == "[None, None, Right, None]");
}

TEST_CASE("a piece on the rim interrupts the ring") {
    // A rim of 16 cells loses one to the entrance and one to the rock in row 2.
    CHECK(TestBoard({"..E..", ".....", "#....", ".....", "....."}).board->Pipes().size() == 14);
}

// Each pair of digits is the row and column of a cell. On a free road the ball falls from the
// entrance through column 1 to the rim at 41, then goes up the left side and back to 01. The block
// T throws it back from 21 through the entrance, so it goes round by the right side instead; the
// slope sends it right at 21 and it joins the ring at 23.
TEST_CASE("the pieces on its road turn a ball, and it still finishes its lap") {
    struct Case {
        char piece;
        std::string_view road;
    };
    for (const auto& [piece, road] :
         {Case{'.', "11 21 31 41 40 30 20 10 00 01"},
          Case{'T', "11 21 11 01 02 03 13 23 33 43 42 41 40 30 20 10 00 01"},
          Case{'/', "11 21 22 23 33 43 42 41 40 30 20 10 00 01"}, Case{'~', "11 21 31 41 40 30 20 10 00 01"}}) {
        CAPTURE(piece);
        TestBoard battle({".E..", "....", std::string(".") + piece + "..", "....", "...."});
        Witness& witness = battle.Root().AddChild("witness").Add<Witness>();
        battle.Run(0.3f);
        witness.Watch(*battle.board);
        battle.board->AddNewBall();
        while (witness.road.size() < road.size()) battle.Frame(0.01f);
        // The loop above ends once the road is as long as the expected text, so a ball that strays
        // shows up here as a different road instead of running on for ever.
        CHECK(witness.road == road);
    }
}

// The piece stands in the middle of the three cells below the entrance. Against the plain run only
// the third and fourth speeds differ: 4 becomes 6 with power 1 and 8 with power 5. A boost holds
// all six at 10, whatever the cell.
TEST_CASE("a ball's speed comes from its cell, its launch, its power and a boost") {
    struct Case {
        std::string name, column;
        std::vector<float> speeds;
        bool isBoosted = false;
    };
    for (const auto& [name, column, speeds, isBoosted] :
         {Case{"plain", "...", {6, 10, 4, 4, 6, 6}}, Case{"power 1", ".1.", {6, 10, 6, 6, 6, 6}},
          Case{"power 5", ".5.", {6, 10, 8, 8, 6, 6}}, Case{"boost", "...", {10, 10, 10, 10, 10, 10}, true}}) {
        CAPTURE(name);
        TestBoard battle({".E..", std::string(".") + column[0] + "..", std::string(".") + column[1] + "..",
                          std::string(".") + column[2] + "..", "...."});
        Witness& witness = battle.Root().AddChild("witness").Add<Witness>();
        battle.Run(0.3f);
        witness.Watch(*battle.board);
        // The boost comes before the ball exists, so this also shows that balls added later get
        // it.
        if (isBoosted) battle.board->BoostAllBalls(100);
        battle.board->AddNewBall();
        while (witness.speeds.size() < 6) battle.Frame(0.01f);
        CHECK(witness.speeds == speeds);
        CHECK(battle.board->AllBalls()[0]->BounceValue() == (isBoosted ? 2 : 0));
    }
}

TEST_CASE("sand slows the balls in its cell, from one second after it appeared") {
    TestBoard battle({".E..", ".~..", "....", "...."});
    battle.Run(0.9f);
    CHECK(battle.At(1, 1).Speed == 2);
    battle.Run(0.3f);
    CHECK(battle.At(1, 1).Speed == 1);
}

// Three updates, at frames 0, 5 and 10, each bring a first ball 20 frames later, at 21, 26 and 31.
// The second and third ball follow only after the last update, at 67 and 104, since every restart
// drops what the one before had still to launch. A pause of 50 frames from frame 40 moves just
// these two, to 117 and 154.
TEST_CASE("every piece placed restarts all balls, and a pause delays what is left") {
    for (const auto& [pauseFrames, expected] : {std::pair(0, " 21 26 31 67 104"), std::pair(50, " 21 26 31 117 154")}) {
        TestBoard battle({".E..", "....", "....", "....", "...."});
        for (int i = 0; i < 3; ++i) battle.board->AddNewBall();
        battle.Run(2);

        std::string births;  // in hundredths of a second
        // The balls from before the first update are known from the start, so only new ones are
        // noted as births.
        std::vector<Ref<Ball>> known = battle.board->AllBalls();
        for (int frame = 0; frame < 170; ++frame) {
            if (frame == 0 || frame == 5 || frame == 10) battle.board->OnGridUpdate();
            Time::SetScale(frame >= 40 && frame < 40 + pauseFrames ? 0 : 1);
            battle.Frame(0.01f);
            for (const Ref<Ball>& ball : battle.board->AllBalls())
                if (std::ranges::find(known, ball) == known.end()) {
                    known.push_back(ball);
                    births += Text(" ", frame + 1);
                }
        }
        CHECK(births == expected);
        // Five balls were born but three remain: a restart replaces the balls and doesn't add to
        // them.
        CHECK(battle.board->AllBalls().size() == 3);
    }
}

TEST_CASE("a board can be built anew while balls run on it") {
    TestBoard battle({".E..", "....", "....", "....", "...."});
    for (int i = 0; i < 2; ++i) battle.board->AddNewBall();
    battle.Run(1.5f);
    // The board is given its own design again while two balls are under way.
    battle.board->Init(*battle.board->GridData(), GameType::Offline);
    battle.board->GenerateInitialGrid();
    battle.Run(3);
    CHECK(battle.board->AllBalls().size() == 2);
    // The scene is counted as well as the list, because a ball dropped from the list could still
    // be left in the scene.
    CHECK(battle.Root().FindChild("Board/Balls")->Children().size() == 2);
}

TEST_CASE("no ball outlives the battle, not even when the board has just changed") {
    TestBoard battle({".E..", "....", "....", "...."});
    battle.board->AddNewBall();
    battle.Run(0.5f);
    // This leaves a restart pending when the battle ends; it must not launch the ball again
    // afterwards.
    battle.board->OnGridUpdate();
    CHECK(battle.board->AllBalls().size() == 1);
    battle.coordinator->SetGameState(GameState::GameEnd);
    GameManager::OnGameEndEvent.Raise(false);
    battle.Run(1);
    CHECK(battle.board->AllBalls().empty());
}

TEST_CASE("only a running wave breaks a rock, which frees what is in it") {
    TestBoard battle({".E..", "....", ".*..", "....", "...."});
    battle.board->AddNewBall();
    battle.coordinator->SetGameState(GameState::Shop);
    // Fifteen seconds with a ball running are plenty to break the rock, so its survival is due to
    // the shop phase.
    battle.Run(15);
    auto* rock = dynamic_cast<BreakableBlock*>(battle.At(2, 1).CellBlock.Get());
    REQUIRE(rock);
    CHECK(!battle.At(2, 1).IsPlacable);

    // A Ref turns null when its object is destroyed, so it can be asked later whether the rock is
    // gone; the raw pointer could not.
    const Ref<CellBlock> frozen = rock->InsideCellBlock, broken = rock;
    battle.StartWave();
    battle.Run(25);
    CHECK(!broken);
    const auto* freed = dynamic_cast<PlacableItem*>(battle.At(2, 1).CellBlock.Get());
    REQUIRE(freed);
    // It is the very piece that was inside, not a copy, and from now on it belongs to the player
    // like a bought one.
    CHECK(freed == frozen);
    CHECK((freed->CanBeDragged && freed->CanBePlaced && freed->IsPurchased));
    CHECK(battle.At(2, 1).IsOccupied);
    CHECK((freed->WorldPosition() - battle.At(2, 1).WorldPosition()).Length() < 0.001f);
}

TEST_CASE("a boost lasts its time in waves only, and the next one starts it anew") {
    TestBoard battle({".E..", "....", "....", "...."});
    battle.StartWave();
    battle.board->BoostAllBalls(2);
    battle.Run(1);
    battle.board->BoostAllBalls(2);
    battle.Run(1.5f);
    CHECK(GridManager::IsBallBoostActive);
    battle.EndWave();
    battle.Run(5);
    CHECK(GridManager::IsBallBoostActive);
    battle.StartWave();
    battle.Run(0.4f);
    CHECK(GridManager::IsBallBoostActive);
    battle.Run(0.2f);
    CHECK(!GridManager::IsBallBoostActive);
}

TEST_CASE("the ring's colour follows the length of the laps; malformed stages are reported and left out") {
    RegisterGame();
    OpenContent();
    // An entry holds distance, speed and colour. Only those for 3 and 8 are well formed; the other
    // three each break in a different place.
    Content::Put("config/consts/GridConst.csv",
                 "PipeBallConfig,3:1.5:#FF0000|6|4:fast:#00FF00|x:1:#00FF00|8:2:#0000FF,\n");
    ConfigManager::LoadAll();
    // The capture begins after loading and before the board, as the entries are parsed while the
    // board is built.
    const Log::Capture log;
    TestBoard battle({".E..", "....", "....", "...."});
    CHECK(log.Has("PipeBallConfig entry format error: 6"));
    CHECK(log.Has("MoveSpeed parse error: fast"));
    CHECK(log.Has("MoveDistance parse error: x"));

    const auto colourAfter = [&](int hops) {
        battle.board->UpdatePipeBallIndex(hops);
        // The colour is read after 0.6 seconds, not straight after the change.
        battle.Run(0.6f);
        return battle.At(0, 2).Object().FindChild("StraightPipe/Glass/Tube")->Get<SpriteRenderer>()->colour;
    };
    CHECK(colourAfter(3) == Colour{1, 0, 0, 1});
    CHECK(colourAfter(5) == Colour{0, 0, 1, 1});  // no such stage: that of the longest laps
    battle.board->GenerateInitialGrid();
    CHECK(colourAfter(5) == Colour{0, 0, 1, 1});  // also on new pipes
    // Later cases must find the table as it was, so the entry is removed and everything loaded
    // again.
    Content::Remove("config/consts/GridConst");
    ConfigManager::LoadAll();
}

// The multiplier is held between 0 and 1, so 1.4 becomes 1 and -0.2 becomes 0. The number of waves
// is at least 1: a debuff given for 0 waves still lasts until the next wave ends.
TEST_CASE("a weakened cell recovers after its waves") {
    struct Case {
        float given;
        int waves;
        float held;
        int lasts;
    };
    for (const auto& [given, waves, held, lasts] :
         {Case{0.5f, 3, 0.5f, 3}, Case{1.4f, 0, 1, 1}, Case{-0.2f, 1, 0, 1}}) {
        TestBoard battle({".E..", "....", "....", "...."});
        Cell& cell = battle.At(1, 1);
        cell.ApplyDamageDebuff(given, waves);
        CHECK(cell.DamageDebuffMultiplier == held);
        int ended = 0;
        for (; cell.HasDamageDebuff; ++ended) battle.EndWave();
        CHECK(ended == lasts);
        CHECK(cell.DamageDebuffMultiplier == 1);
    }
}

TEST_CASE("bouncers let in the balls that their slope faces") {
    TestBoard battle({".E..", "./..", "....", "...."});
    const CellBlock& bouncer = *battle.At(1, 1).CellBlock;
    // The direction is the one in which the ball travels, not the side it comes from: Down means a
    // ball from the cell above.
    CHECK(bouncer.CanBallEnter(Direction::Down));
    CHECK(bouncer.CanBallEnter(Direction::Left));
    CHECK(!bouncer.CanBallEnter(Direction::Up));
    CHECK(!bouncer.CanBallEnter(Direction::Right));
    CHECK(bouncer.GetBounceDirectionFromNeighborCell(&battle.At(0, 1)) == Direction::Right);
    // A cell that isn't next to the bouncer has no way through it.
    CHECK(bouncer.GetBounceDirectionFromNeighborCell(&battle.At(3, 3)) == Direction::None);
}

TEST_CASE("the rack at the screen's foot fills up as balls are bought") {
    TestBoard battle({".E..", "....", "....", "...."});
    const SceneObject& foot = Content::Get<TemplateFile>("battle/Foot")->Make(battle.Root());
    const auto shown = [&] {
        return std::ranges::count_if(foot.FindChild("Band/Rack")->Children(),
                                     [](const auto& socket) { return socket->FindChild("Ball")->IsActive(); });
    };
    battle.Frame(0.01f);
    // The count is checked before the next ball is added, from 0 to 13, and no frame runs in
    // between, so the rack has to follow at once. It has room for 12, and the thirteenth ball
    // changes nothing.
    for (int balls = 0; balls <= 13; ++balls, battle.board->AddNewBall()) CHECK(shown() == std::min(balls, 12));
}
