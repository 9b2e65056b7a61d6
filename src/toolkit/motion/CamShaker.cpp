#include "toolkit/motion/CamShaker.h"
#include "render/Camera.h"
#include "tween/Tween.h"

void CamShaker::ShakeCamera(float magnitude) {
    constexpr float ShakesPerSecond = 25;
    const float seconds = 2.5f * magnitude;
    if (Camera* camera = Camera::Main()) Tween::ShakePosition(camera->Object(), {magnitude, magnitude}, seconds, static_cast<int>(std::ceil(ShakesPerSecond * seconds)));
}
