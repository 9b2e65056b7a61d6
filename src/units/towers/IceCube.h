#pragma once
#include "scene/SceneObject.h"

// The ice around a frozen enemy.
class IceCube : public Component {
public:
    static void Describe(Description& ice);
    void ShowIce();
    void BreakIce();

private:
    Ref<SceneObject> scaleRoot, visualRoot;
    Ref<class ParticleEffect> dewVfx, endVfx;
    bool _isAlive = false;
};
