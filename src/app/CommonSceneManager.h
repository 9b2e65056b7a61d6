#pragma once
#include "scene/SceneObject.h"

// Opens the gate to the game once the player's progress and the remote values are there. The publisher's services are
// held back until the progress is.
class CommonSceneManager : public Component {
public:
    static void Describe(Description& manager);

private:
    void OnWake() override;
    void OnStart() override { StartServer(); }
    void StartServer();
    void OnProgressLoaded();
    void OnRemoteReady();
    void TryStartGame();

    Ref<SceneObject> _ostrelKitBehaviour;
    bool _nakamaReady = false, _remoteConfigReady = false;
};
