#include "assets/Content.h"
#include "battle/board/Ball.h"
#include "battle/board/BallConfig.h"
#include "battle/board/BallRack.h"
#include "battle/board/BoardFloor.h"
#include "battle/board/BoardSaver.h"
#include "battle/board/BreakableBlock.h"
#include "battle/board/CameraSetupBasedOnGrid.h"
#include "battle/board/Cell.h"
#include "battle/board/DPSManager.h"
#include "battle/board/EnvironmentSpawner.h"
#include "battle/board/GridData.h"
#include "battle/board/GridManager.h"
#include "battle/board/Obstacles.h"
#include "battle/board/PipeLook.h"
#include "battle/board/RecycleBin.h"
#include "battle/board/RoadLine.h"

void RegisterBoard() {
    Content::Register<Ball>();
    Content::Register<BallConfig>();
    Content::Register<BallRack>();
    Content::Register<BlockDataContainer>();
    Content::Register<BoardFloor>();
    Content::Register<BreakableBlock>();
    Content::Register<CameraSetupBasedOnGrid>();
    Content::Register<Cell>();
    Content::Register<CellBlock>();
    Content::Register<CellDesignData>();
    Content::Register<DPSManager>();
    Content::Register<EnvironmentData>();
    Content::Register<EnvironmentSpawner>();
    Content::Register<GridData>();
    Content::Register<GridManager>();
    Content::Register<IceBlockCellDesignData>();
    Content::Register<PipeLook>();
    Content::Register<RecycleBin>();
    Content::Register<RoadLine>();
    Content::Register<SandyBlock>();
    Content::Register<UnbreakableRockBlock>();
    Content::Register<UnplacableBlock>();
}
