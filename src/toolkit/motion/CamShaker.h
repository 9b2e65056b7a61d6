#pragma once

// Shakes the camera. The stronger, the longer.
struct CamShaker {
    static void ShakeCamera(float magnitude);    // in units
    static void ShakeCameraUltraLight() { ShakeCamera(0.065f); }
    static void ShakeCameraLight() { ShakeCamera(0.085f); }
    static void ShakeCameraMedium() { ShakeCamera(0.12f); }
    static void ShakeCameraHeavy() { ShakeCamera(0.17f); }
    static void ShakeCameraUltraHeavy() { ShakeCamera(0.225f); }
};
