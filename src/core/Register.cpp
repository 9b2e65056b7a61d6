#include "core/Register.h"
#include "core/GlobalManager.h"
#include "core/MeshFlash.h"
#include "core/SceneLoader.h"
#include "core/SelfDestructor.h"
#include "core/SystemTimer.h"
#include "core/TimeCounter.h"
#include "core/TimeFetcher.h"
#include "core/bundles/AssetLoaders.h"

void RegisterCoreUi();  // in ui/Register.cpp

void RegisterCore() {
    Content::Register<GlobalManager>();
    Content::Register<MeshFlash>();
    Content::Register<PrefabInstantiator>();
    Content::Register<SceneLoader>();
    Content::Register<SelfDestructor>();
    Content::Register<SpriteLoader>();
    Content::Register<TimeCounter>();
    Content::Register<TimeFetcher>();
    RegisterCoreUi();
    Content::Register<SystemTimer>();
}
