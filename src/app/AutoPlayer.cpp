#include "app/AutoPlayer.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/board/Cell.h"
#include "battle/board/GridManager.h"
#include "battle/shop/InGameShopLogic.h"
#include "battle/shop/UIOptionItem.h"
#include "battle/shop/UIOptionPanel.h"
#include "input/Pointer.h"
#include "render/Camera.h"
#include "ui/Touch.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include <set>

constexpr int MostRerolls = 2;                 // in one visit to the shop
constexpr float RoadValue = 0.15f;             // of each cell that balls run through, compared with one that charges a tower

Routine AutoPlayer::PlayBattle() {
    while (!GameManager::IsInState(GameState::GameEnd)) {
        if (GameManager::IsInState(GameState::Shop)) co_await GoShopping();
        co_await NextFrame();
    }
}

Routine AutoPlayer::GoShopping() {
    co_await RealSeconds(1.2f);                // until all offers are there
    for (int rerolls = 0; GameManager::IsInState(GameState::Shop);) {
        const Move move = _purchasesLeft > 0 ? BestMove() : Move{};
        if (move.piece) {
            --_purchasesLeft;
            co_await Drag(move.piece, move.cell);
        } else if (_purchasesLeft > 0 && rerolls < MostRerolls && UIOptionPanel::Instance()->HasEnoughCoinForReRoll()) {
            ++rerolls;
            co_await Tap("Reroll");
        } else {
            co_await Tap("Fight");
        }
    }
}

// The best one that he can pay; none when nothing makes the board better.
AutoPlayer::Move AutoPlayer::BestMove() const {
    Move best;
    for (const UIOptionItem& slot : Living(UIOptionPanel::Instance()->GetUIOptionItems())) {
        PlacableItem* piece = slot.PlacableItem();
        const bool isPayable = static_cast<float>(slot.CurrentPrice()) <= CoinManager::Instance()->CurrentCoinAmount();
        if (!piece || !isPayable || slot.IsPlaceThroughRvPossible() || slot.IsPlaceThroughGemPossible()) continue;
        for (Cell& cell : Living(GridManager::Instance()->AllCells)) Consider(best, *piece, cell);
    }
    return best;
}

void AutoPlayer::Consider(Move& best, PlacableItem& piece, Cell& cell) {
    const PlacableItem* there = dynamic_cast<PlacableItem*>(cell.CellBlock.Get());
    const bool merges = there && there->MergableItem && piece.MergableItem && there->MergableItem->IsMergable(*piece.MergableItem);
    if (!merges && (cell.CellBlock || !cell.IsPlacable)) return;
    const float gain = merges ? 2 * Worth(nullptr, there) : Worth(&cell, &piece) - Worth(nullptr, nullptr);
    if (gain > best.gain) best = {piece, cell, gain};
}

// How often a lap of a ball comes through each cell, with a piece where none stands yet.
static std::map<const Cell*, int> RoadWith(const Cell* cell, const PlacableItem* piece) {
    std::map<const Cell*, int> road;
    const Cell* current = GridManager::Instance()->BallSpawnCell();
    Direction direction = current->CellBlock->FlowDirection;
    std::set<std::pair<const Cell*, Direction>> walked;
    while (walked.emplace(current, direction).second) {
        const Cell* next = current->GetCellInDirection(direction);
        if (!next || next->isBoundingCell) break;
        ++road[next];
        const CellBlock* block = next == cell ? piece : next->CellBlock.Get();
        const int from = (SideIndex(direction) + 2) % 4;
        if (block && block->BounceDirection[static_cast<size_t>(from)] != Direction::None) direction = block->BounceDirection[static_cast<size_t>(from)];
        current = next;
    }
    return road;
}

static float Charges(const std::map<const Cell*, int>& road, const Cell& cell, const PlacableItem& piece) {
    const UnitCommon* unit = piece.Get<UnitCommon>();
    if (!unit) return 0;
    int passes = 0;
    for (const Direction tail : unit->GetTailDirections())
        if (const auto found = road.find(cell.GetCellInDirection(tail)); found != road.end()) passes += found->second;
    return static_cast<float>(passes) * std::pow(2.f, static_cast<float>(unit->MergeLevel() - 1));
}

float AutoPlayer::Worth(const Cell* cell, const PlacableItem* piece) {
    const auto road = RoadWith(cell, piece);
    if (piece && !cell) return Charges(road, *piece->MyCell.Get(), *piece) + RoadValue;    // only that of the piece itself
    float worth = RoadValue * static_cast<float>(road.size());
    for (const PlacableItem& unit : Living(InGameShopLogic::Instance()->placedUnitsPlaceableItemList))
        if (unit.MyCell) worth += Charges(road, *unit.MyCell.Get(), unit);
    return piece ? worth + Charges(road, *cell, *piece) : worth;
}

// The piece hangs above the finger, so he first looks how far.
Routine AutoPlayer::Drag(Ref<PlacableItem> piece, Ref<Cell> cell) {
    const Camera& camera = *Camera::Main();
    Pointer::Press(camera.ToScreen(piece->WorldPosition()));
    co_await Frames(2);
    Pointer::MoveTo(camera.ToScreen(cell->WorldPosition()));
    co_await Frames(30);
    if (piece && cell) {
        const Vector above = piece->WorldPosition() - cell->WorldPosition();
        Pointer::MoveTo(camera.ToScreen(cell->WorldPosition() - Vector{above.x, above.y}));
        co_await Frames(30);
    }
    Pointer::Release();
    co_await RealSeconds(0.6f);
}

Routine AutoPlayer::Tap(std::string what) {
    SceneObject* element = Interface::FindShown(what);
    if (element) Interface::Tap(*element);
    co_await RealSeconds(0.8f);
}
