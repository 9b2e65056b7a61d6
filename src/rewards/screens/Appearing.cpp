#include "rewards/screens/Appearing.h"
#include "scene/SceneObject.h"

void Appearing::Come(SceneObject& element, float delay) {
    Go(element);
    Tween::Delay(element, delay, [&element] {
        element.scale = {};
        element.SetActive(true);
        Tween::Scale(element, 1, 0.2f).Along(OutBack).InRealTime();
    }).InRealTime();
}

void Appearing::Go(SceneObject& element) {
    Tweens::KillAll(element);
    element.SetActive(false);
}
