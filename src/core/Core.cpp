#include "core/Core.h"
#include "core/GlobalManager.h"
#include "core/MeshFlash.h"
#include "core/SceneDoor.h"
#include "core/SceneLoader.h"
#include "core/SelfDestructor.h"
#include "core/TimeCounter.h"
#include "core/TimeFetcher.h"
#include "core/bundles/AssetLoaders.h"

void RegisterCoreUi();    // in ui/Register.cpp

void RegisterCore() {
    Content::Register<GlobalManager, MeshFlash, PrefabInstantiator, SceneDoor, SceneLoader, SelfDestructor, SpriteLoader, TimeCounter, TimeFetcher>();
    RegisterCoreUi();
}
