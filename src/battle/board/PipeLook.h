#pragma once
#include "scene/SceneObject.h"

// A pipe is turned to its place in the ring, but light always comes from the upper left: so it shows another picture
// for each quarter turn.
class PipeLook : public Component {
public:
    static void Describe(Description& look);

private:
    void OnStart() override;

    Ref<class SpriteRenderer> _picture;
    std::vector<Ref<class Sprite>> _byQuarterTurn;  // 0, 90, 180, 270 degrees
    Ref<SceneObject> _collar;                       // only every third pipe has one
};
