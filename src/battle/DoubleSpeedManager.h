#pragma once
#include "scene/SceneObject.h"

// The button for double speed. It rests while the shop is open, and comes back with the next wave unless the player
// switched it off.
class DoubleSpeedManager : public Component {
public:
    static void Describe(Description& manager);
    void OnClickDoubleSpeedButton();

private:
    void OnStart() override;
    void OnWaveStart();
    void AutoEnableDoubleSpeed();
    void OnWaveEnd();
    void OnDoubleSpeedChangeEvent(bool isOn);

    Ref<SceneObject> _doubleSpeedButtonHolder;
    Ref<class Toggle> _doubleSpeedButton;
    Ref<SceneObject> _restingSign;        // it will come back
    bool WasDoubleSpeedActivated = true;  // the player wants it while waves run
};
