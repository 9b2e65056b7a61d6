#pragma once
#include "scene/SceneObject.h"

// The button for double speed. It goes on by itself in the first wave, rests while the shop is open, and comes back
// with the next wave unless the player switched it off.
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
    bool WasDoubleSpeedActivated = false;  // the player wants it while waves run
};
