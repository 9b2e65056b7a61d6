#pragma once
#include "scene/SceneObject.h"

// The button for double speed. Each shop begins without it, and each wave with it if the player left it on.
class DoubleSpeedManager : public Component {
public:
    static void Describe(Description& manager);
    void OnClickDoubleSpeedButton();

private:
    void OnStart() override;
    void Want(bool isWanted);
    void OnWaveStart();
    void AutoEnableDoubleSpeed();
    void OnWaveEnd();
    void OnDoubleSpeedChangeEvent(bool isOn);

    Ref<SceneObject> _doubleSpeedButtonHolder;
    Ref<class Toggle> _doubleSpeedButton;
    bool WasDoubleSpeedActivated = false;  // the player wants it while waves run
};
