#include "battle/board/DPSManager.h"
#include "battle/GameManager.h"
#include "battle/board/BallConfig.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "battle/board/GridManager.h"
#include "battle/board/RoadLine.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/tables/TaskTables.h"
#include "config/tables/UnitTables.h"
#include "skills/SkillChoiceManager.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "ui/Graphic.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/UnitDPS.h"
#include "units/data/UnitData.h"
#include <set>

constexpr Colour Rising = Colour::Hex(0x6FDB45), Falling = Colour::Hex(0xF2475A);

void DPSManager::Describe(Description& manager) {
    manager.Fields<&DPSManager::_dpsHolder, &DPSManager::_dpsText, &DPSManager::_dpsShopPosition,
                   &DPSManager::_dpsShopScale, &DPSManager::_pathLineRend, &DPSManager::_pathVisualSpeed>();
}

void DPSManager::OnStart() {
    if (const auto* table = ConfigManager::GetConfig<OfflineRewardConfigTable>(); table && table->GetRowCount() > 0) {
        const auto* progress = LevelProgressManager::Instance();
        const auto* row =
            table->GetRowData(std::min(progress ? progress->CurrentChapterIndex : 0, table->GetRowCount() - 1));
        if (row) _offlineRewardR = row->OfflineRewardR;
    }
    auto& board = *GridManager::Instance();
    board.OnGridUpdateEvent.Add<&DPSManager::OnGridUpdate>(this);
    board.OnBallAddEvent.Add<&DPSManager::OnGridUpdate>(this);
    board.OnBallBoostStateChangeEvent.Add<&DPSManager::OnGridUpdate>(this);
    if (auto* skills = SkillChoiceManager::Instance()) skills->OnCardChooseEvent.Add<&DPSManager::OnGridUpdate>(this);
    if (GameManager::Instance()) {
        GameManager::OnShopShowEvent.Add<&DPSManager::ShowRoad>(this, true);
        GameManager::OnShopHideEvent.Add<&DPSManager::ShowRoad>(this, false);
    }
    _dpsText->text = GameManager::Instance() ? Text("0.00 ", Translated("Gameplay.DamageRate"))
                                             : Text("0 ", Translated("Offline.Rate"));
    _intialDPSPosition = _dpsHolder->position;
    _initialDPSScale = _dpsHolder->scale;
    _pathLineRend->SetEnabled(false);
}

void DPSManager::OnGridUpdate() {
    CalculateBallPathInfo();
    CalculateBallPathVisual();
    if (!_pathAnimation.IsRunning()) _pathLineRend->length = _pathLineRend->FullLength();
    CalculateTotalDPS();
    _delayedDPSCalculation.Kill();
    _delayedDPSCalculation = After(0.4f, [this] { CalculateTotalDPS(); });  // neighbours' boosts have come
}

// Much like a ball, but power is never lost again, and cells where the ball turns back at the edge don't count.
void DPSManager::CalculateBallPathInfo() {
    BallPathInfoList.clear();
    _activeBounceCount = 0;
    Cell* const entry = GridManager::Instance()->BallSpawnCell();
    if (!entry || !entry->CellBlock) return;

    Cell* current = entry;
    Direction direction = entry->CellBlock->FlowDirection;
    int power = 0, iteration = 0, hitWallIteration = -1;
    std::set<std::pair<const Cell*, Direction>> walked;  // who comes to a place again will never arrive
    AddToBallInfoList(*current, direction, power);
    while (walked.emplace(current, direction).second) {
        Cell* const target = current->GetCellInDirection(direction);
        if (!target || (target == entry && current->isBoundingCell)) return;
        const CellBlock* const next = target->CellBlock;
        const Direction bounced = next ? next->GetBounceDirectionFromNeighborCell(current) : Direction::None;

        const MergableItem* const passed = current->CellBlock ? current->CellBlock->MergableItem : nullptr;
        if (passed && passed->CanIncreaseBallPower) power = std::max(power, passed->Level());

        const bool canEnter = !next || next->CanBallEnter(direction);
        if (next && canEnter && next->IsBouncer() && next->MergableItem)
            _activeBounceCount += next->MergableItem->Level();
        if (!next || (canEnter && iteration > hitWallIteration)) AddToBallInfoList(*target, direction, power);
        if (!canEnter) hitWallIteration = iteration + 1;

        current = target;
        if (bounced != Direction::None) direction = bounced;
        else if (next && next->FlowDirection != Direction::None) direction = next->FlowDirection;
        ++iteration;
    }
}

void DPSManager::AddToBallInfoList(Cell& cell, Direction direction, int bounceValue) {
    const BallConfig& config = BallConfig::Instance();
    const float speed = config.SpeedIn(cell, bounceValue);
    const float seconds = speed < 0.1f ? 10 : 1 / std::min(speed, config.MaxSpeed);
    const float before = BallPathInfoList.empty() ? 0 : BallPathInfoList.back().TotalMoveTime;
    BallPathInfoList.push_back({cell, direction, seconds, before + seconds, cell.isBoundingCell ? 0 : bounceValue});
}

float DPSManager::LoopsPerSecond() const {
    return BallPathInfoList.empty() ? 0 : 1 / BallPathInfoList.back().TotalMoveTime;
}

static float SumOfUnits(float loopsPerSecond, GameType gameType) {
    float sum = 0;
    const auto units = GridManager::Instance()->Pieces(BlockType::Unit);
    for (const PlacableItem& unit : Living(units)) {
        auto* readout = unit.Get<UnitDPS>();
        if (!readout) continue;
        const float rate = readout->CalculateDPS(loopsPerSecond);
        sum +=
            gameType == GameType::Offline ? rate * unit.Get<UnitCommon>()->UnitData->ConfigInfo().OfflineRatio : rate;
    }
    return sum;
}

void DPSManager::CalculateTotalDPS() {
    if (GridManager::Instance()->CurrentGameType() == GameType::Offline) return CalculateOfflineRate();
    const float boost = GridManager::IsBallBoostActive ? 2 : 1;
    Show(SumOfUnits(LoopsPerSecond(), GameType::Main) * boost, TextKey("Gameplay.DamageRate"));
}

void DPSManager::CalculateOfflineRate() {
    float sum = SumOfUnits(LoopsPerSecond(), GameType::Offline) * _offlineRewardR;
    const auto* constants = ConfigManager::GetConfig<OfflineConst>();
    if (sum > 0 && constants) sum += constants->BounceCountAddDPS * static_cast<float>(_activeBounceCount);
    Show(sum, TextKey("Offline.Rate"));
}

void DPSManager::Show(float total, const char* unitKey) {
    if (std::abs(TotalDPS - total) > 0.001f) {
        Tweens::CompleteAll(*_dpsText);
        VNTExtension::DOSetText(*_dpsText, TotalDPS, total, 0.3f, " " + Translated(unitKey));
        _dpsText->colour = total > TotalDPS ? Rising : Falling;
        Tween::To<&Label::colour>(*_dpsText, White, 0.3f).After(0.3f);
    }
    TotalDPS = total;
    OnDPSChangeEvent.Raise(TotalDPS);
}

void DPSManager::ShowRoad(bool isShown) {
    if (isShown) MoveReadout(_dpsShopPosition, _dpsShopScale, OutBack);
    else MoveReadout(_intialDPSPosition, _initialDPSScale, InBack);
    if (isShown) CalculateBallPathVisual();
    _pathAnimation.Stop();
    _pathAnimation = isShown ? GrowPath() : HidePath();
}

void DPSManager::MoveReadout(Vector position, Vector scale, Curve curve) {
    Tweens::CompleteAll(*_dpsHolder);
    Tween::MoveLocal(*_dpsHolder, position, 0.1f).Along(Linear);
    Tween::Scale(*_dpsHolder, scale, 0.2f).Along(curve);
}

// From the entry pipe to where the ball first reaches the ring or turns back.
void DPSManager::CalculateBallPathVisual() {
    std::vector<Vector>& road = _pathLineRend->points;
    road.clear();
    _pathLineRend->turn.reset();
    for (size_t i = 0; i < BallPathInfoList.size(); ++i) {
        const BallPathInfo& step = BallPathInfoList[i];
        if (!step.BallCell || (i > 0 && step.BallCell->isBoundingCell)) break;
        if (i > 0 && GridManager::IsOppositeBounce(step.BallDirection, BallPathInfoList[i - 1].BallDirection)) {
            const bool isOccupied = BallPathInfoList[i - 1].BallCell->CellBlock;  // the piece should be seen, too
            _pathLineRend->turn = road.back() + (isOccupied ? Vector{-0.3f, 0.3f} : Vector{});
            break;
        }
        road.push_back(step.BallCell->WorldPosition());
    }
    if (road.size() < 3) road.clear();
}

Routine DPSManager::GrowPath() {
    _pathLineRend->length = 0;
    _pathLineRend->SetEnabled(true);
    while (_pathLineRend->length <= _pathLineRend->FullLength()) {
        _pathLineRend->length += _pathVisualSpeed * Time::Step();
        co_await NextFrame();
    }
}

Routine DPSManager::HidePath() {
    for (_pathLineRend->length = _pathLineRend->FullLength(); _pathLineRend->length > 0;
         _pathLineRend->length -= _pathVisualSpeed * Time::Step())
        co_await NextFrame();
    _pathLineRend->SetEnabled(false);
}
