#pragma once
#include "config/level/PredefinedCellblockInfo.h"
#include "toolkit/Singletons.h"
#include <deque>

enum class GameType { Main, Offline };  // a battle, or the board that earns while the player is away

// The board: a grid of cells in a ring of pipes, and the balls that run through both. Every change of the board
// sends all balls back to the entry pipe.
class GridManager : public SingletonNonpersistent<GridManager> {
public:
    static void Describe(Description& board);

    void Init(class GridData& gridData, GameType gameType);
    void GenerateInitialGrid(class BoardSaver* saver = nullptr);  // with the pieces that the saver has, if it has any
    void OnGridUpdate();  // the board has changed; whoever listens learns of it 0.2 s later
    void UpdateNow();     // likewise, at once
    void AddNewBall();
    void OnBallEnterEntryPipe(class Ball& ball);
    void BoostAllBalls(float boostDuration);
    void SetBallBoostPauseState(bool state);  // true lets it run on
    void UpdatePipeBallIndex(int moveDistance);
    // The units or bouncers that stand on the board, row by row: none that is frozen in, or hangs on the finger.
    std::vector<Ref<class PlacableItem>> Pieces(BlockType type) const;
    class Cell* At(int row, int column) const;    // none beyond the board
    void HoldSoon(class CellBlock& piece) const;  // a bouncer or unit leaves the cell that it grew with for its holder
    void ResetGridView();                         // new balls, and no bouncers or units any more
    static bool IsOppositeBounce(Direction dirA, Direction dirB);

    Event<> OnGridUpdateEvent, OnBallAddEvent;
    Event<bool> OnBallBoostStateChangeEvent;
    static inline bool IsBallBoostActive = false;  // balls run at top speed with top power

    Ref<SceneObject> UnitHolder, BouncerHolder;  // parents of what was placed
    bool IsBeingArranged = false;                // the idle board before its start: balls charge nothing
    int BallCount = 0;                           // how many the board keeps running
    std::vector<Ref<class Cell>> AllCells;       // row by row
    std::vector<std::vector<Ref<class Cell>>> Grid;
    class GridData* GridData() const { return _gridData; }
    class Cell* BallSpawnCell() const { return _ballSpawnCell; }
    const std::vector<Ref<class Ball>>& AllBalls() const { return _balls; }
    const std::vector<Ref<class CellBlock>>& Pipes() const { return _pipeList; }
    GameType CurrentGameType() const { return _currentGameType; }
    Vector GridSize() const { return {static_cast<float>(_rows), static_cast<float>(_columns)}; }

private:
    struct PipeBallInfo {  // the pipes take this colour while balls run laps of this length
        int MoveDistance;  // hops
        std::string PipeColor;
    };

    void OnWake() override;
    void OnFixedStep() override;
    void OnWaveStart();
    void OnWaveEnd() { SetBallBoostPauseState(false); }
    void OnGameEnd() { DestroyBalls(); }

    void ReadPipeColours();
    void DeleteAllCells();
    void CreateCell(int row, int column, Vector position);
    void SetupNeighbors();
    void SpawnOtherCellBlocks(bool onlyEntryPipe);
    void SpawnProgressSavedOtherCellBlocks(class BoardSaver& saver);
    void SetUpEntryPipe(class Cell& cell, class CellBlock& pipe);
    void SpawnPipes();

    void DestroyBalls();
    void RespawnBalls();
    void SpawnBall();
    float BallSpawnDelay() const;

    Ref<class GridData> _gridData;
    GameType _currentGameType = GameType::Main;
    int _rows = 0, _columns = 0;
    float _cellSize = 1;
    Vector _cellPadding{0.1f, 0.1f};
    bool _isGridGenerated = false;

    Ref<SceneObject> _cellHolder, _shopHolder, _ballHolder;
    Template<class Cell> _cellTemplate;
    Template<class CellBlock> _straightPipe, _cornerPipe;
    Template<class Ball> _ballTemplate;
    Ref<class Signal> _ballSpawnSFX;

    std::vector<Ref<class CellBlock>> _pipeList;
    std::vector<PipeBallInfo> _pipeBallInfoList;
    int _pipeBallIndex = -1;  // none shown yet

    Ref<class Cell> _ballSpawnCell;
    std::vector<Ref<class Ball>> _balls;
    std::deque<Ref<class Ball>> _entryPipeBallQueue;
    float _nextBallTimer = 0;
    Tween _ballBoostTween;
};
