#include "assets/Content.h"
#include "battle/board/Ball.h"
#include "battle/board/BallConfig.h"
#include "battle/board/BallRack.h"
#include "battle/board/BaseHPDataManager.h"
#include "battle/board/BoardFloor.h"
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
    Content::Register<Ball, BallConfig, BallRack, BaseHPDataManager, BoardFloor, BreakableBlock, CameraSetupBasedOnGrid, Cell, CellBlock, CellDesignData, DPSManager,
                      EnvironmentData, EnvironmentSpawner, GridData, GridManager, IceBlockCellDesignData, PipeLook, RecycleBin, RoadLine, SandyBlock, UnbreakableRockBlock,
                      UnplacableBlock>();
}
