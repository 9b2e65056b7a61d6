#pragma once
#include "scene/SceneObject.h"

// The lobby's door to the idle board. Its dot shows when there is something to claim, or a board to arrange.
class OfflineEntrance : public Component {
public:
    static void Describe(Description& entrance);
    void OnEntranceButtonClick();

private:
    void OnEnable() override;
    void UpdateRedDot() const;

    Ref<SceneObject> _redDot;
};
