#pragma once
#include "scene/SceneObject.h"

// Shows how many balls the board keeps running, and how many more there can be.
class BallRack : public Component {
public:
    static void Describe(Description& rack);

private:
    void OnStart() override;
    void OnBallAdd();

    std::vector<Ref<SceneObject>> _balls;  // each lies in its socket and is hidden at first
};
