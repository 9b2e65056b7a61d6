#include "TestBoard.h"
#include "battle/board/DPSManager.h"
#include "battle/board/RoadLine.h"
#include <doctest/doctest.h>

static std::string RoadOf(const DPSManager& manager) {
    std::string road;
    for (const BallPathInfo& step : manager.BallPathInfoList)
        road += Text(road.empty() ? "" : " ", step.BallCell->Row, step.BallCell->Column);
    return road;
}

TEST_CASE("the road of the balls is known before they run it") {
    struct Case {
        std::string name;
        std::vector<std::string> rows;
        std::string road;
        size_t drawn;
        bool turnsBack;
    };
    for (const auto& [name, rows, road, drawn, turnsBack] :
         {Case{"straight", {".E..", "....", "....", "...."}, "01 11 21 31 30 20 10 00", 3, false},
          Case{"thrown back",
               {".E..", "....", "....", ".T..", "....", "...."},
               "01 11 21 21 11 01 02 03 13 23 33 43 53 52 51 50 40 30 20 10 00",
               3,
               true},
          Case{"turned",
               {".E...", ".....", "./...", ".....", "....."},
               "01 11 21 22 23 24 34 44 43 42 41 40 30 20 10 00",
               5,
               false}}) {
        CAPTURE(name);
        TestBoard battle(rows);
        battle.Run(0.3f);
        const DPSManager& manager = *DPSManager::Instance();
        CHECK(RoadOf(manager) == road);
        const RoadLine& line = *battle.Root().FindChild("Board/Road")->Get<RoadLine>();
        CHECK(line.points.size() == drawn);
        CHECK(line.turn.has_value() == turnsBack);
    }
}

TEST_CASE("a road without end is cut where it repeats") {
    // The ring leads against the thrower again and again.
    TestBoard battle({".E...", ".....", "T....", ".....", "....."});
    battle.Run(0.3f);
    CHECK(DPSManager::Instance()->BallPathInfoList.size() < 40);
}
