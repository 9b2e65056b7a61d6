#pragma once
#include "toolkit/Singletons.h"

// Fits the application to its device when the game starts, and takes the developers' panel out of the shipped game.
class GlobalManager : public SingletonNonpersistent<GlobalManager> {
public:
    static void Describe(Description& manager);
    static void InitAppSettings();

    Ref<SceneObject> DebugPanel;

private:
    void OnWake() override;
};
