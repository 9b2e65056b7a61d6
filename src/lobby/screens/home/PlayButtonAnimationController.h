#pragma once
#include "scene/SceneObject.h"

// The lobby's way into the next battle. It does nothing until the lobby has said all it has to say.
class PlayButtonAnimationController : public Component {
public:
    static void Describe(Description& button);
    void PlayGame();

private:
    void OnStart() override;
    void OnEnable() override;

    Ref<class Signal> SFX;
    Ref<SceneObject> HardLevelIndicator, _unfinishedBattle;
    bool _isClicked = false;
};
