#include "core/Core.h"
#include "core/bundles/AssetLoaders.h"

void RegisterCore() { Content::Register<PrefabInstantiator, SpriteLoader>(); }
