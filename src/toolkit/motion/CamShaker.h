#pragma once
#include "render/Camera.h"

// Shakes the camera. The stronger, the longer.
struct CamShaker {
    // In units.
    static void ShakeCamera(float magnitude) { CameraShake::Rattle(magnitude, 2.5f * magnitude); }
    static void ShakeCameraUltraLight() { ShakeCamera(0.065f); }
    static void ShakeCameraLight() { ShakeCamera(0.085f); }
    static void ShakeCameraMedium() { ShakeCamera(0.12f); }
    static void ShakeCameraHeavy() { ShakeCamera(0.17f); }
    static void ShakeCameraUltraHeavy() { ShakeCamera(0.225f); }
};
