#include "battle/board/GridManager.h"
#include "battle/GameManager.h"
#include "battle/board/Ball.h"
#include "battle/board/BoardSaver.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "battle/board/GridData.h"
#include "config/ConfigManager.h"
#include "config/tables/CampaignTables.h"
#include "toolkit/Signal.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"

constexpr std::string_view BallSpawnTweenId = "BallSpawnTweens";

void GridManager::Describe(Description& board) {
    board.Fields<&GridManager::_cellSize, &GridManager::_cellPadding, &GridManager::_cellHolder,
                 &GridManager::_shopHolder, &GridManager::_ballHolder, &GridManager::UnitHolder,
                 &GridManager::BouncerHolder, &GridManager::_cellTemplate, &GridManager::_straightPipe,
                 &GridManager::_cornerPipe, &GridManager::_ballTemplate, &GridManager::_ballSpawnSFX>();
}

void GridManager::OnWake() {
    SingletonNonpersistent::OnWake();
    IsBallBoostActive = false;
    ReadPipeColours();
}

void GridManager::ReadPipeColours() {
    const auto* constants = ConfigManager::GetConfig<GridConst>();
    if (!constants) return;
    for (const std::string& entry : constants->PipeBallConfig) {
        if (entry.find_first_not_of(" \t") == std::string::npos) continue;
        const auto parts = Split(std::string_view(entry), ':');
        PipeBallInfo stage;
        float speed;  // is not used, but has to be one
        if (parts.size() < 3) Log::Warning("PipeBallConfig entry format error: ", entry);
        else if (!ParseNumber(parts[0], stage.MoveDistance)) Log::Warning("MoveDistance parse error: ", parts[0]);
        else if (!ParseNumber(parts[1], speed)) Log::Warning("MoveSpeed parse error: ", parts[1]);
        else _pipeBallInfoList.push_back({stage.MoveDistance, std::string(parts[2])});
    }
}

void GridManager::Init(class GridData& gridData, GameType gameType) {
    _gridData = gridData;
    _currentGameType = gameType;
    if (gameType == GameType::Main) {
        GameManager::OnWaveStartEvent.Add<&GridManager::OnWaveStart>(this);
        GameManager::OnWaveEndEvent.Add<&GridManager::OnWaveEnd>(this);
        GameManager::OnGameEndEvent.Add<&GridManager::OnGameEnd>(this);
    } else if (gameType != GameType::Offline) {
        throw std::out_of_range("gameType");
    }
    DeleteAllCells();
    DestroyBalls();
}

void GridManager::GenerateInitialGrid(BoardSaver* saver) {
    DeleteAllCells();
    _rows = _gridData->RowCount;
    _columns = _gridData->ColumnCount;
    const Vector step{_cellSize + _cellPadding.x, _cellSize + _cellPadding.y};
    const Vector holder = _cellHolder->WorldPosition();
    const Vector start = holder - Vector{step.x * static_cast<float>(_columns - 1) / 2};
    const float bottom = holder.y - step.y * static_cast<float>(_rows - 1);
    _shopHolder->SetWorldPosition({0, bottom - 6});

    for (int row = 0; row < _rows; ++row)
        for (int column = 0; column < _columns; ++column)
            CreateCell(row, column,
                       start + Vector{step.x * static_cast<float>(column), -step.y * static_cast<float>(row)});
    SetupNeighbors();
    const bool isSaved = saver && saver->IsPreviousSavedGameAvailable();
    SpawnOtherCellBlocks(isSaved);
    if (isSaved) SpawnProgressSavedOtherCellBlocks(*saver);
    SpawnPipes();
    _isGridGenerated = true;
    OnGridUpdate();
}

void GridManager::DeleteAllCells() {
    for (Cell& cell : Living(AllCells)) Destroy(cell.Object());
    AllCells.clear();
    Grid.clear();
}

void GridManager::CreateCell(int row, int column, Vector position) {
    Cell& cell = _cellTemplate.MakeAt(position, *_cellHolder);
    cell.Object().name += Text("( ", row, ",", column, " )");
    cell.Initialize(row, column);
    cell.Object().scale = {};
    Tween::Scale(cell.Object(), {_cellSize, _cellSize, 1}, 0.15f)
        .After(static_cast<float>(row) * 0.075f)
        .Along(OutBack.By(2));
    AllCells.emplace_back(cell);
    Grid.resize(static_cast<size_t>(row) + 1);
    Grid.back().emplace_back(cell);
}

Cell* GridManager::At(int row, int column) const {
    return row >= 0 && row < _rows && column >= 0 && column < _columns
               ? Grid[static_cast<size_t>(row)][static_cast<size_t>(column)].Get()
               : nullptr;
}

std::vector<Ref<PlacableItem>> GridManager::Pieces(BlockType type) const {
    std::vector<Ref<PlacableItem>> pieces;
    for (const Cell& cell : Living(AllCells))
        if (cell.CellBlock && cell.CellBlock->blockType == type)
            if (auto* piece = dynamic_cast<PlacableItem*>(cell.CellBlock.Get())) pieces.emplace_back(piece);
    return pieces;
}

void GridManager::SetupNeighbors() {
    for (Cell& cell : Living(AllCells))
        cell.NeighborCells = {At(cell.Row - 1, cell.Column), At(cell.Row, cell.Column + 1),
                              At(cell.Row + 1, cell.Column), At(cell.Row, cell.Column - 1)};
}

void GridManager::SpawnOtherCellBlocks(bool onlyEntryPipe) {
    for (Cell& cell : Living(AllCells)) {
        const CellDesignData* design =
            _gridData->GridDesignLayout[static_cast<size_t>(cell.Row)][static_cast<size_t>(cell.Column)];
        if (!design || (onlyEntryPipe && !design->IsEntryPipe)) continue;
        CellBlock* piece = design->SpawnBlock(cell, cell.Object());
        if (!piece) continue;
        if (design->IsEntryPipe) {
            SetUpEntryPipe(cell, *piece);
            continue;
        }
        piece->OnPlaceOnCell(cell);
        auto* item = dynamic_cast<PlacableItem*>(piece);
        if (item && design->ItemInfo.Type == BlockType::Bouncer) item->CanBeDragged = item->CanBePlaced = true;
    }
}

void GridManager::SpawnProgressSavedOtherCellBlocks(BoardSaver& saver) {
    for (const PlayerGridArrangementData& record : saver.GetPlayerGridArrangementDatas()) {
        const bool isInsideRing =
            record.row > 0 && record.row < _rows - 1 && record.col > 0 && record.col < _columns - 1;
        if (isInsideRing && !At(record.row, record.col)->CellBlock)
            saver.SpawnBlock(record, *At(record.row, record.col));
    }
}

// By then the cells have grown to their size.
void GridManager::HoldSoon(CellBlock& piece) const {
    if (!piece.IsBouncer() && piece.blockType != BlockType::Unit) return;
    Tween::Delay(piece, 1, [&piece, holder = piece.IsBouncer() ? BouncerHolder : UnitHolder] {
        if (holder) piece.Object().SetParentKeepingPlace(*holder);
    });
}

// Turned so that it flows into the board, and sends balls that come back out of it on along the ring.
void GridManager::SetUpEntryPipe(Cell& cell, CellBlock& pipe) {
    _ballSpawnCell = cell;
    cell.IsEntryPipe = true;
    cell.JoinRing();

    using enum Direction;
    struct Side {
        bool isHere;
        float rotation;
        Direction flow, back;
    };
    for (const auto& [isHere, rotation, flow, back] :
         {Side{cell.Row == 0, 90, Down, Right}, Side{cell.Row == _rows - 1, -90, Up, Left},
          Side{cell.Column == 0, 180, Right, Up}, Side{cell.Column == _columns - 1, 0, Left, Down}}) {
        if (!isHere) continue;
        pipe.Object().rotation = Rotation::AboutZ(rotation);
        pipe.FlowDirection = flow;
        pipe.BounceDirection[static_cast<size_t>(SideIndex(flow))] = back;
        return;
    }
}

void GridManager::SpawnPipes() {
    using enum Direction;
    _pipeList.clear();
    _pipeBallIndex = -1;
    for (Cell& cell : Living(AllCells)) {
        const bool isTop = cell.Row == 0, isBottom = cell.Row == _rows - 1, isLeft = cell.Column == 0,
                   isRight = cell.Column == _columns - 1;
        if (cell.CellBlock || !(isTop || isBottom || isLeft || isRight)) continue;

        // Clockwise: a corner already flows along the side that begins there.
        const Direction flow = isTop && !isRight      ? Right
                               : isRight && !isBottom ? Down
                               : isBottom && !isLeft  ? Left
                                                      : Up;
        const bool isCorner = (isTop || isBottom) && (isLeft || isRight);
        // By flow.
        static constexpr float cornerRotations[] = {-90, 180, 90, 0}, straightRotations[] = {180, 90, 0, -90};

        CellBlock& pipe = (isCorner ? _cornerPipe : _straightPipe).Make(cell.Object());
        pipe.Object().rotation = Rotation::AboutZ((isCorner ? cornerRotations : straightRotations)[SideIndex(flow)]);
        pipe.FlowDirection = flow;
        pipe.MyCell = cell;
        cell.CellBlock = pipe;
        cell.JoinRing();
        _pipeList.emplace_back(pipe);
    }
}

void GridManager::OnGridUpdate() {
    if (!_isGridGenerated) return;
    After(0.2f, [this] { UpdateNow(); });
}

void GridManager::UpdateNow() {
    const auto units = Pieces(BlockType::Unit);
    for (const PlacableItem& piece : Living(units))
        if (auto* unit = piece.Get<UnitCommon>()) unit->OnGridUpdate();
    RespawnBalls();
    OnGridUpdateEvent.Raise();
}

void GridManager::DestroyBalls() {
    Tweens::KillTagged(BallSpawnTweenId);
    for (Ball& ball : Living(_balls)) Destroy(ball.Object());
    _balls.clear();
}

void GridManager::RespawnBalls() {
    DestroyBalls();
    _entryPipeBallQueue.clear();
    _nextBallTimer = 0;
    for (int i = 0; i < BallCount; ++i)
        After(static_cast<float>(i) * BallSpawnDelay(), [this] { SpawnBall(); }).Tagged(BallSpawnTweenId);
}

void GridManager::SpawnBall() {
    if (!_ballSpawnCell || static_cast<int>(_balls.size()) >= BallCount || GameManager::IsInState(GameState::GameEnd))
        return;
    Ball& ball = _ballTemplate.MakeAt(_ballSpawnCell->WorldPosition(), *_ballHolder);
    ball.Initialize(*this, *_ballSpawnCell);
    OnBallEnterEntryPipe(ball);
    _balls.emplace_back(ball);
}

void GridManager::AddNewBall() {
    ++BallCount;
    Emit(_ballSpawnSFX);
    SpawnBall();
    OnBallAddEvent.Raise();
}

// From 0.7 s for one ball to 0.2 s for four and more.
float GridManager::BallSpawnDelay() const {
    return 0.7f - 0.5f * static_cast<float>(std::clamp(BallCount, 1, 4) - 1) / 3;
}

void GridManager::OnBallEnterEntryPipe(Ball& ball) {
    if (BallCount == 1) ball.StartMove();
    else _entryPipeBallQueue.emplace_back(ball);
}

void GridManager::OnFixedStep() {
    _nextBallTimer -= Time::FixedStep();
    if (_nextBallTimer > 0 || _entryPipeBallQueue.empty()) return;
    _nextBallTimer = BallSpawnDelay();
    const Ref<Ball> next = _entryPipeBallQueue.front();
    _entryPipeBallQueue.pop_front();
    if (next) next->StartMove();
}

void GridManager::OnWaveStart() {
    RespawnBalls();
    SetBallBoostPauseState(true);
}

void GridManager::BoostAllBalls(float boostDuration) {
    _ballBoostTween.Kill();
    IsBallBoostActive = true;
    _ballBoostTween = After(boostDuration, [this] {
        IsBallBoostActive = false;
        OnBallBoostStateChangeEvent.Raise(false);
    });
    SetBallBoostPauseState(!GameManager::IsBetweenWaves());
}

void GridManager::SetBallBoostPauseState(bool state) {
    _ballBoostTween.SetPaused(!state);
    OnBallBoostStateChangeEvent.Raise(state);
}

void GridManager::UpdatePipeBallIndex(int moveDistance) {
    if (_pipeBallInfoList.empty()) return;
    auto stage = std::ranges::find(_pipeBallInfoList, moveDistance, &PipeBallInfo::MoveDistance);
    if (stage == _pipeBallInfoList.end())
        stage = std::ranges::max_element(_pipeBallInfoList, {}, &PipeBallInfo::MoveDistance);
    const int index = static_cast<int>(stage - _pipeBallInfoList.begin());
    if (index == std::exchange(_pipeBallIndex, index)) return;
    for (CellBlock& pipe : Living(_pipeList)) pipe.SetColor(stage->PipeColor, 0.5f);
}

void GridManager::ResetGridView() {
    RespawnBalls();
    BouncerHolder->DestroyChildren();
    UnitHolder->DestroyChildren();
}

bool GridManager::IsOppositeBounce(Direction dirA, Direction dirB) {
    return IsSide(dirA) && OppositeSide(dirA) == dirB;
}
