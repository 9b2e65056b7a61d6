#pragma once
#include "scene/SceneObject.h"

// Offers to go on when the wall has fallen. It offers nothing yet.
class UIRevive : public Component {
public:
    void Show(const std::function<void(bool isRevived, float hpFillPercent)>& callback) { callback(false, 0); }
    void InItCurrentReviveCount(int) {}
    int GetReviveCount() const { return 0; }
};
