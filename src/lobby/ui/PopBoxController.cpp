#include "lobby/ui/PopBoxController.h"
#include "scene/Scenes.h"
#include "ui/Widgets.h"

SceneObject* PopBoxController::OpenBox(std::string_view boxResourcePath) {
    const auto* box = Content::Find<TemplateFile>(boxResourcePath);
    return box ? &box->Make(BoxSpawnPoint()) : nullptr;
}

SceneObject& PopBoxController::BoxSpawnPoint() {
    SceneObject& scene = Scenes::Active() ? Scenes::Active()->Object() : Object();
    if (!_boxSpawnPoint || _boxSpawnPoint->Parent() != &scene) {
        _boxSpawnPoint = scene.AddChild("PopBoxes");
        _boxSpawnPoint->Add<Canvas>().level = Canvas::Level::Dialog;
        _boxSpawnPoint->Get<Canvas>()->order = 50;  // over the dialogs that stand in the scene, which open boxes
    }
    return *_boxSpawnPoint;
}

void PopBox::OnWake() {
    if (Popup* popup = Get<Popup>()) popup->OnHiddenEvent.Add<&PopBox::Close>(this);
}
