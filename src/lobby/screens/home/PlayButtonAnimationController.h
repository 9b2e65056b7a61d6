#pragma once
#include "scene/SceneObject.h"
#include "tween/Tween.h"

// The lobby's way into the next battle. It waits until the lobby has said all it has to say.
class PlayButtonAnimationController : public Component {
public:
    static void Describe(Description& button);
    void PlayGame();

private:
    void OnStart() override;
    void OnEnable() override;
    void PlayOnceQuiet(class HomePopupQueue& queue);
    void OnQueueFinished();

    Ref<class Signal> SFX;
    Ref<SceneObject> HardLevelIndicator, _unfinishedBattle;
    bool _isClicked = false;
    Tween _wish;  // for how long a tap counts that came too early
};
