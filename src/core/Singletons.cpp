#include "core/Singletons.h"
#include "scene/Scenes.h"

static SceneObject* FindActive(SceneObject& object, std::string_view name) {
    if (!object.IsActiveInScene() || object.name == name) return object.IsActiveInScene() ? &object : nullptr;
    for (const auto& child : object.Children())
        if (SceneObject* found = FindActive(*child, name)) return found;
    return nullptr;
}

SceneObject& SingletonRoot() {
    SceneObject* known = FindActive(World::Current().Root(), "SingletonRoot");
    return known ? *known : Scenes::Kept().AddChild("SingletonRoot");
}
