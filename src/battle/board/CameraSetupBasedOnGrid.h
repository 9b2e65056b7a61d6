#pragma once
#include "scene/SceneObject.h"

// Frames the board of the current stage: 6 rows take the first value of each range, 8 the second.
class CameraSetupBasedOnGrid : public Component {
public:
    static void Describe(Description& setup);

private:
    void OnStart() override;

    Ref<class CameraView> _virtualCamera;
    bool _setupPosition = true, _setupZoom = true;
    Vector _yPositionRange, _zoomRange;  // its height, and half the height that it sees
};
