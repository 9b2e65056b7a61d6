#include "battle/board/CameraSetupBasedOnGrid.h"
#include "battle/board/GridData.h"
#include "battle/campaign/LevelProgressManager.h"
#include "render/Camera.h"
#include "toolkit/VNTExtension.h"

void CameraSetupBasedOnGrid::Describe(Description& setup) {
    setup.Fields<&CameraSetupBasedOnGrid::_virtualCamera, &CameraSetupBasedOnGrid::_setupPosition,
                 &CameraSetupBasedOnGrid::_yPositionRange, &CameraSetupBasedOnGrid::_setupZoom,
                 &CameraSetupBasedOnGrid::_zoomRange>();
}

void CameraSetupBasedOnGrid::OnStart() {
    const auto* progress = LevelProgressManager::Instance();
    const GridData* board = progress ? progress->GetGridData() : nullptr;
    if (!board) return;
    const auto byRows = [rows = static_cast<float>(board->RowCount)](Vector range) {
        return VNTUtility::Map(rows, 6, 8, range.x, range.y);
    };
    if (_setupPosition) _virtualCamera->Object().position = {0, byRows(_yPositionRange), -10};
    if (_setupZoom) _virtualCamera->orthographicSize = byRows(_zoomRange);
}
