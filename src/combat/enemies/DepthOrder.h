#pragma once
#include "scene/SceneObject.h"

// Whoever stands lower on the field hides those behind him.
class DepthOrder : public Component {
private:
    void OnWake() override;
    void OnFrame() override;
    Ref<class SortingGroup> _group;
};
