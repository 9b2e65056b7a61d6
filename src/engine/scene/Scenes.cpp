#include "scene/Scenes.h"
#include "assets/Template.h"
#include "scene/World.h"

static Ref<Scene> chosen;
static Ref<SceneObject> kept;

Task<Ref<Scene>> Scenes::Load(std::string name) {
    const std::string path = "scenes/" + name;
    if (!Content::Has(path)) throw std::runtime_error(Text("there is no scene '", name, "'"));
    Ref<Scene> scene = World::Current().Root().AddChild(name.substr(name.rfind('/') + 1)).Add<Scene>();
    scene->_path = path;
    co_await NextFrame();

    if (!scene || scene->Object().IsDying())
        throw std::runtime_error(Text("the scene '", name, "' was closed before it was there"));
    SceneObject& root = scene->Object();
    const std::string itsName = root.name;
    root.SetActive(false);
    try {
        const auto* file = Content::Get<TemplateFile>(path);
        if (!file) throw std::runtime_error(Text("'", path, "' is no scene"));
        file->Fill(root);
    } catch (const std::runtime_error&) {
        Destroy(root);
        throw;
    }
    root.name = itsName;
    scene->_isLoaded = true;
    root.SetActive(true);
    co_return scene;
}

Task<void> Scenes::Unload(Ref<Scene> scene) {
    if (!scene) co_return;
    Destroy(scene->Object());
    co_await Until([scene] { return !scene; });
}

std::vector<Ref<Scene>> Scenes::All() {
    std::vector<Ref<Scene>> all;
    for (const auto& object : World::Current().Root().Children())
        if (auto* scene = object->Get<Scene>()) all.emplace_back(scene);
    return all;
}

Scene* Scenes::Find(std::string_view nameOrPath) {
    for (const Ref<Scene>& scene : All())
        if (scene->Name() == nameOrPath || scene->Path() == nameOrPath) return scene;
    return nullptr;
}

Scene* Scenes::Active() {
    if (chosen && !chosen->Object().IsDying()) return chosen;
    Scene* newest = nullptr;
    for (const Ref<Scene>& scene : All())
        if (scene->_isLoaded) newest = scene;
    return newest;
}

bool Scenes::SetActive(Scene& scene) {
    if (!scene.IsLoaded() || scene.Object().IsDying()) return false;
    chosen = scene;
    return true;
}

SceneObject& Scenes::NewObject(std::string name) {
    Scene* active = Active();
    return (active ? active->Object() : Kept()).AddChild(std::move(name));
}

SceneObject& Scenes::Kept() {
    if (!kept) kept = World::Current().Root().AddChild("Kept");
    return *kept.Get();
}

void Scenes::Keep(SceneObject& object) { object.SetParentKeepingPlace(Kept()); }
