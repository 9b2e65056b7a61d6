#include "toolkit/GlobalLoader.h"
#include "scene/Scenes.h"

void GlobalLoader::LoadGlobalPrefab() {
    if (globalPrefabInstance) return;
    const auto* file = Content::Find<TemplateFile>("Global");
    if (!file) return Log::Warning("there is no template 'Global' in the content");
    globalPrefabInstance = file->Make(Scenes::Kept());
    globalPrefabInstance->name = "Global";
}
