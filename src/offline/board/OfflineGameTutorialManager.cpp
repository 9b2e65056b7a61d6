#include "offline/board/OfflineGameTutorialManager.h"
#include "battle/DragGuide.h"
#include "battle/PlacementSystem.h"
#include "battle/board/Cell.h"
#include "battle/board/DPSManager.h"
#include "battle/board/GridManager.h"
#include "offline/board/OfflineUIOptionPanel.h"
#include "toolkit/Texts.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"

void OfflineGameTutorialManager::Describe(Description& tutorial) {
    tutorial.Required<&OfflineGameTutorialManager::_offers, &OfflineGameTutorialManager::_saveBtn>();
    tutorial.Fields<&OfflineGameTutorialManager::_stepMaxCount>();
}

static bool IsFreeCell(const Cell* cell) { return cell && cell->IsPlacable && !cell->IsOccupied; }

static bool IsOnBallRoad(const Cell* cell) {
    return std::ranges::any_of(DPSManager::Instance()->BallPathInfoList,
                               [cell](const BallPathInfo& step) { return step.BallCell == cell; });
}

// A free cell beside the ball's road, from which one of the tower's tails reaches into it.
static Cell* FindTowerCell(const UnitCommon& tower) {
    for (const BallPathInfo& step : DPSManager::Instance()->BallPathInfoList) {
        if (!IsFreeCell(step.BallCell)) continue;
        for (const Direction tail : tower.GetTailDirections()) {
            Cell* beside = step.BallCell->GetCellInDirection(OppositeSide(tail));
            if (IsFreeCell(beside) && !IsOnBallRoad(beside)) return beside;
        }
    }
    return nullptr;
}

// The last free cell of the road where it would turn the ball, so that the towers before it are still charged.
static Cell* FindBouncerCell(const PlacableItem& bouncer) {
    Cell* last = nullptr;
    for (const BallPathInfo& step : DPSManager::Instance()->BallPathInfoList)
        if (IsFreeCell(step.BallCell) && bouncer.FacesBall(step.BallDirection)) last = step.BallCell;
    return last;
}

void OfflineGameTutorialManager::DelayedTutStart() { _lesson = StartTutorialSeq(); }

// An offer that costs an ad, or for which there is no cell, is passed over.
Routine OfflineGameTutorialManager::StartTutorialSeq() {
    const Ref<DragGuide> guide = DragGuide::Instance();
    PlacementSystem::Instance()->AllowOnly(nullptr, nullptr);
    for (size_t step = 0; step < static_cast<size_t>(_stepMaxCount); ++step) {
        co_await GameSeconds(0.6f);  // by then the road is known
        const OfflineUIOptionItem* slot = _offers->Slots()[step % _offers->Slots().size()];
        PlacableItem* piece = slot->PlacableItem();
        if (!piece || slot->IsPlaceThroughRvPossible()) continue;
        const auto* tower = piece->Get<UnitCommon>();
        Cell* cell = tower ? FindTowerCell(*tower) : FindBouncerCell(*piece);
        if (!cell) continue;
        guide->Say(tower ? TextKey("Offline.Tutorial.Tower") : TextKey("Offline.Tutorial.Bouncer"));
        co_await guide->ShowDragDropItemOnCellTut(piece, cell);
    }
    PlacementSystem::Instance()->AllowAll();
    guide->Say(TextKey("Offline.Tutorial.Save"));
    guide->PointAt(*_saveBtn);
}

void OfflineGameTutorialManager::End() {
    _lesson.Stop();
    DragGuide::Instance()->Hide();
    PlacementSystem::Instance()->AllowAll();
}
