#pragma once
#include "scene/SceneObject.h"
#include "toolkit/Callback.h"

// Offers to go on when the wall has fallen. It offers nothing yet.
class UIRevive : public Component {
public:
    // Told whether the run goes on, and with how much of the wall, in percent.
    void Show(const Callback<bool, float>& callback) { callback(false, 0); }
    void InItCurrentReviveCount(int) {}
    int GetReviveCount() const { return 0; }
};
