#include "Battlefield.h"
#include "base/Random.h"
#include "battle/board/DPSManager.h"
#include "render/Renderer.h"
#include "units/NeighborConnectionSystem.h"
#include "units/UnitDPS.h"
#include <doctest/doctest.h>

using enum Direction;

TEST_CASE("a tail counts balls by their way and by what stands in its cell") {
    Battlefield battle;
    struct Case {
        Direction tail;
        std::string piece;
        std::string counted;
    };  // of balls going up, right, down and left
    for (const auto& [tail, piece, counted] :
         {Case{Up, "", "right down left"}, Case{Right, "", "up down left"}, Case{Right, "battle/BouncerLeftDown", "up"},
          Case{Right, "battle/BouncerRightUp", ""}, Case{Left, "battle/Sand", "up right down"},
          Case{Down, "PatientUnit", ""}}) {
        CAPTURE(tail);
        CAPTURE(piece);
        Cell& cell = *battle.At(2, 2).GetCellInDirection(tail);
        CellBlock* block =
            piece.empty() ? nullptr : Content::Get<TemplateFile>(piece)->Make(battle.Root()).Get<CellBlock>();
        if (block) cell.AddPlacalbeItem(*block);
        auto& unit = battle.Place("PatientUnit", 2, 2, {tail});

        std::string heard;
        for (const auto& [way, name] :
             {std::pair(Up, "up"), std::pair(Right, "right"), std::pair(Down, "down"), std::pair(Left, "left")}) {
            battle.ball->MyDirection = way;
            battle.Charge(unit, 2);  // one more fires it
            const int before = unit.asked;
            cell.OnPassthrough(*battle.ball);
            if (unit.asked > before) heard += Text(heard.empty() ? "" : " ", name);
            GameManager::OnWaveStartEvent.Raise(0);
        }
        CHECK(heard == counted);
        CHECK(unit.UnitCommon->ActiveTrailList[0]->IsExtended == !counted.empty());
        cell.RemovePlacalbeItem();
        DestroyNow(unit.Object());
        if (block) DestroyNow(block->Object());
        battle.Frame(0.01f);
    }
}

TEST_CASE("a unit fires once it is full, waits full when it can't, and begins each wave empty") {
    Battlefield battle;
    auto& unit = battle.Place("PatientUnit", 2, 2);
    unit.fires = false;
    battle.Charge(unit, 2);
    battle.Run(0.3f);
    CHECK(unit.UnitCommon->FillImage->fill == doctest::Approx(2 / 3.f));
    CHECK(unit.asked == 0);
    battle.Charge(unit, 3);
    CHECK(unit.asked == 3);  // asked again at each ball
    unit.fires = true;
    battle.Charge(unit, 1);
    CHECK(!unit.IsReady());

    battle.Charge(unit, 2);
    battle.EndWave();
    battle.Charge(unit, 5);
    battle.StartWave();
    battle.Charge(unit, 2);
    CHECK(unit.asked == 4);
    battle.Charge(unit, 1);
    CHECK(unit.asked == 5);
}

TEST_CASE("an unsold unit doesn't hear of waves; one that a design lays out does") {
    Battlefield battle;
    auto& offer = *Content::Get<TemplateFile>("PatientUnit")->Make(battle.Root()).Get<PatientUnit>();
    battle.Charge(offer, 2);
    GameManager::OnWaveStartEvent.Raise(1);
    battle.Charge(offer, 1);
    CHECK(offer.asked == 1);
    offer.UnitCommon->PlacableItem->IsPurchased = true;
    battle.Charge(offer, 2);
    GameManager::OnWaveStartEvent.Raise(2);
    battle.Charge(offer, 1);
    CHECK(offer.asked == 1);
}

TEST_CASE("a shot may have an echo, 0.3 s of real time later; an echo has none") {
    Battlefield battle;
    auto& unit = battle.Place("PatientUnit", 2, 2);
    RunValues::Current().DoubleShootChancePercent.SetValue(100);
    Random::Script({0.5f, 0.5f, 0.5f});
    battle.Charge(unit, 3);
    Time::SetScale(0);  // paused
    battle.Run(0.25f);
    CHECK(unit.asked == 1);
    battle.Run(0.1f);
    CHECK(unit.asked == 2);
    battle.Run(1);
    CHECK(unit.asked == 2);
    Time::SetScale(1);
    Random::Script({});
}

TEST_CASE("while a unit is in a rush every ball fires it; the rush waits between waves") {
    Battlefield battle;
    auto& unit = battle.Place("PatientUnit", 2, 2);
    unit.UnitCommon->ActivateInstaShot(2);
    battle.Charge(unit, 2);
    CHECK(unit.asked == 2);
    battle.Run(1);
    battle.EndWave();
    battle.Run(5);
    battle.StartWave();
    battle.Run(0.9f);
    battle.Charge(unit, 1);
    CHECK(unit.asked == 3);
    battle.Run(0.2f);
    battle.Charge(unit, 2);
    CHECK(unit.asked == 3);
}

TEST_CASE("a frozen unit gains no charge, and a second freeze doesn't prolong the first") {
    Battlefield battle;
    auto& unit = battle.Place("PatientUnit", 2, 2, {Up});
    unit.Freeze(3);
    battle.Run(1);
    unit.Freeze(3);
    battle.Charge(unit, 3);
    CHECK(unit.asked == 0);
    CHECK(!unit.UnitCommon->ActiveTrailList[0]->IsExtended);
    battle.Run(2.1f);
    battle.Charge(unit, 3);
    CHECK(unit.asked == 1);
    CHECK(unit.UnitCommon->ActiveTrailList[0]->IsExtended);
}

TEST_CASE("merged units have the tails of both and the damage of the next level") {
    Battlefield battle;
    auto& unit = battle.Place("PatientUnit", 2, 2, {Up});
    auto& other = battle.Place("PatientUnit", 2, 3, {Up, Left});
    CHECK(unit.Damage() == 10);
    unit.UnitCommon->MergableItem->Merge(*other.UnitCommon->PlacableItem);
    CHECK(Printed(unit.UnitCommon->GetTailDirections()) == "[Up, Left]");
    CHECK(unit.Damage() == doctest::Approx(23));
    unit.UnitCommon->SetDamageDebuffMultiplier(0.5f);
    CHECK(unit.Damage() == doctest::Approx(11.5));

    battle.Run(0.3f);
    battle.ball->MyDirection = Down;
    for (int ball = 0; ball < 3; ++ball) battle.At(2, 1).OnPassthrough(*battle.ball);
    CHECK(unit.asked == 1);  // the new tail works without the unit having moved
}

TEST_CASE("neighbours are strengthened once, as long as the giver stands beside them") {
    Battlefield battle;
    const UniqueKey& stat = *Content::Get<UniqueKey>("skills/stats/Damage");
    auto& giver = battle.Place("PatientUnit", 2, 2);
    const UnitCommon& neighbour = *battle.Place("PatientUnit", 2, 3).UnitCommon;
    const UnitCommon& shy = *battle.Place("ShyUnit", 1, 2).UnitCommon;
    const auto give = [&] { giver.ApplyBuffToNeighbouringUnits(stat, 20); };

    give();
    battle.Run(0.1f);
    give();
    battle.Run(0.25f);
    CHECK(neighbour.GetStatValue(stat) == 0);  // the first one was called off
    battle.Run(0.1f);
    CHECK(neighbour.GetStatValue(stat) == 20);
    CHECK(shy.GetStatValue(stat) == 0);
    CHECK(neighbour.UnitBase->Damage() == doctest::Approx(12));

    SUBCASE("its end calls off what is still to come") {
        give();
        CHECK(neighbour.GetStatValue(stat) == 0);
    }
    SUBCASE("its end takes back what was given") {}
    Destroy(giver.Object());
    battle.Run(0.5f);
    CHECK(neighbour.GetStatValue(stat) == 0);
}

TEST_CASE("a giver's line to a neighbour that is gone counts as lost once, and serves the next one") {
    Battlefield battle;
    Content::Put("LinkedUnit.json", R"({"template": "PatientUnit", "UnitCommon": {"NeighborConnectionSystem": "@"},
        "NeighborConnectionSystem": {"unitCommon": "@", "connections": [{"Line": "@First"}, {"Line": "@Second"}]},
        "children": [{"name": "First", "active": false, "LineRenderer": {}}, {"name": "Second", "active": false, "LineRenderer": {}}]})");
    NeighborConnectionSystem& links = *battle.Place("LinkedUnit", 2, 2).UnitCommon->NeighborConnectionSystem;
    auto &sold = battle.Place("LinkedUnit", 2, 1), &kept = battle.Place("LinkedUnit", 2, 3),
         &next = battle.Place("LinkedUnit", 1, 2);
    links.AddConnection(&sold);
    links.AddConnection(&kept);
    DestroyNow(sold.Object());

    links.RemoveConnection(nullptr);
    links.RemoveConnection(nullptr);
    CHECK(links.ConnectionCount == 1);
    CHECK(!links.Connections()[0].Line->Object().IsActiveInScene());

    links.AddConnection(&next);
    CHECK(links.Connections()[0].OtherUnitBase == &next);
    links.RemoveConnection(&kept);
    CHECK(links.ConnectionCount == 1);
    CHECK(kept.UnitCommon->NeighborConnectionSystem->ConnectionCount == 0);
}

TEST_CASE("a unit's damage a second follows from the balls' way past its tails") {
    Battlefield battle;
    auto& unit = battle.Place("PatientUnit", 2, 2, {Up, Left, Right});
    battle.Place("PatientUnit", 2, 3);  // nothing can reach the tail in there
    UnitDPS& readout = *unit.UnitCommon->UnitDPS;
    CHECK(readout.GetDpsByMergeLevel(1) == 0);
    battle.board->BallCount = 3;
    auto& road = DPSManager::Instance()->BallPathInfoList;
    road = {{battle.At(1, 2), Down, 1, 1, 0},
            {battle.At(2, 1), Down, 1, 2, 1},
            {battle.At(2, 3), Down, 1, 3, 1},
            {battle.At(4, 4), Down, 1, 4, 2}};
    CHECK(readout.CalculateDPS(0.5f) == doctest::Approx((1 + 2) * 0.5 / 3 * 10 * 3));
    CHECK(readout.GetDpsByMergeLevel(2) == doctest::Approx(15 * 2.3));
}

TEST_CASE("the board's damage a second is the sum of its towers', and doubles with a boost") {
    Battlefield battle;
    const auto& unit = battle.Place("PatientUnit", 2, 1, {Right});
    battle.board->BallCount = 1;
    const auto rateWith = [&](float extraSpeed) {
        RunValues::Current().BallExtraSpeed = extraSpeed;
        battle.board->OnGridUpdate();
        battle.Run(0.5f);
        return DPSManager::Instance()->TotalDPS;
    };
    const float plain = rateWith(0);
    REQUIRE(plain > 0);
    CHECK(rateWith(0.2f) > plain);
    CHECK(DPSManager::Instance()->TotalDPS == doctest::Approx(unit.UnitCommon->UnitDPS->currentDps()));
    GridManager::IsBallBoostActive = true;
    CHECK(rateWith(0) == doctest::Approx(2 * plain));
    GridManager::IsBallBoostActive = false;
    CHECK(rateWith(0) == doctest::Approx(plain));
}
