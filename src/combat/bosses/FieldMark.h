#pragma once
#include "scene/SceneObject.h"

// Something that a boss puts on the field, and that stays there however he moves: a portal, the place where he or his
// shot will come down.
class FieldMark : public Component {
public:
    void Show(Vector place, float seconds = 0.2f);
    void Hide(float seconds = 0.1f);

private:
    void OnEnable() override { Object().scale = {}; }
    void OnLateFrame() override { Object().SetWorldPosition(_place); }

    Vector _place;
};
