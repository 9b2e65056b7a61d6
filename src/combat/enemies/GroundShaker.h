#pragma once
#include "scene/SceneObject.h"

// Lets the screen shake when its enemy comes, and when it falls.
class GroundShaker : public Component {
private:
    void OnWake() override;
    void Shake();
};
