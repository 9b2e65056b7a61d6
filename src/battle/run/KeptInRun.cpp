#include "battle/run/KeptInRun.h"
#include "scene/SceneObject.h"

void RunRecord::Exchange(void* part, std::string_view name, const Description& fields) {
    if (_isBack) {
        Reading reading{.ignoresUnknown = true};
        if (const Node* saved = _parts.Find(name)) fields.Read(part, *saved, reading);
        return;
    }
    std::erase_if(_parts.items, [name](const Node& known) { return known.name == name; });
    fields.Write(part, _parts.Add(std::string(name)), {});
}

void KeptInRun::KeepAll(const SceneObject& object, RunRecord& run) {
    for (const Ref<Component>& component : object.GetAllInChildren<Component>(false))
        if (auto* part = dynamic_cast<KeptInRun*>(component.Get())) part->Keep(run);
}
