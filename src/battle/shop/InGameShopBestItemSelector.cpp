#include "battle/shop/InGameShopBestItemSelector.h"
#include "battle/board/Cell.h"
#include "battle/board/DPSManager.h"
#include "battle/board/GridManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "toolkit/UniqueKey.h"
#include "toolkit/VNTExtension.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

// A twin of a unit on the board, tail and all.
static UnitWithTailDirection TryGetMergeUnit(const InGameShopLogic& shop, int mergeLevel) {
    std::vector<UnitWithTailDirection> twins;
    const auto units = GridManager::Instance()->Pieces(BlockType::Unit);
    for (const PlacableItem& item : Living(units)) {
        const auto* common = item.Get<UnitCommon>();
        UnitData* unit = item.UniqueKey() ? shop.GetUnit(item.UniqueKey()->UniqueId()) : nullptr;
        if (!common || !unit || !item.MergableItem || item.MergableItem->Level() != mergeLevel) continue;
        const std::vector<Direction> tails = common->GetTailDirections();
        twins.push_back({unit, tails.empty() ? Direction::None : tails.front()});
    }
    return VNTExtension::GetRandom(twins);
}

// The free cell beside the road where balls have the most power decides how the tail points; of equal ones the first on
// the road.
static Direction GetTailDirectionToBallPath() {
    const auto& road = DPSManager::Instance()->BallPathInfoList;
    const auto isFree = [](const Cell* cell) { return cell && cell->IsPlacable && !cell->IsOccupied; };
    const auto isOnRoad = [&](const Cell* cell) {
        return std::ranges::find(road, cell, [](const BallPathInfo& step) { return step.BallCell.Get(); }) !=
               road.end();
    };
    // By the side on which the cell lies.
    constexpr Direction towardsRoad[] = {Direction::Down, Direction::Left, Direction::Up, Direction::Right};

    Direction best = Direction::None;
    int bestBounceValue = -1;
    for (const BallPathInfo& step : road) {
        if (step.BounceValue <= bestBounceValue || !isFree(step.BallCell)) continue;
        const auto& neighbours = step.BallCell->NeighborCells;
        const auto place =
            std::ranges::find_if(neighbours, [&](const Cell* cell) { return isFree(cell) && !isOnRoad(cell); });
        if (place == neighbours.end()) continue;
        best = towardsRoad[place - neighbours.begin()];
        bestBounceValue = step.BounceValue;
    }
    return best == Direction::None ? SideDirections[Random::Below(4)] : best;
}

UnitWithTailDirection InGameShopBestItemSelector::GetBestUnit(const InGameShopLogic& shop, int mergeLevel) {
    if (Random::Value() * 100 > 50)
        if (const UnitWithTailDirection twin = TryGetMergeUnit(shop, mergeLevel); twin.Unit) return twin;
    return {VNTExtension::GetRandom(shop.GetAllEquippedUnits()), GetTailDirectionToBallPath()};
}
