#pragma once
#include "scene/SceneObject.h"

// The button for double speed. The shop has time of its own: there the button shows how fast the next wave will be.
class DoubleSpeedManager : public Component {
public:
    static void Describe(Description& manager);
    void OnClickDoubleSpeedButton();

private:
    void OnStart() override;
    void Introduce();
    void Want(bool isWanted);
    void OnWaveStart();
    void AutoEnableDoubleSpeed();
    void OnWaveEnd();
    void OnDoubleSpeedChangeEvent(bool isOn);

    Ref<SceneObject> _doubleSpeedButtonHolder;
    Ref<class Toggle> _doubleSpeedButton;
    bool WasDoubleSpeedActivated = true;  // the player wants it while waves run
};
