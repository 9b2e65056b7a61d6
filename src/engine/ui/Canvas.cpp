#include "ui/Canvas.h"
#include "render/Camera.h"
#include "render/Sight.h"
#include "ui/Layout.h"

void Canvas::Describe(Description& canvas) {
    canvas.Fields<&Canvas::mode, &Canvas::level, &Canvas::order, &Canvas::layer, &Canvas::isVisible,
                  &Canvas::takesInput>();
    canvas.wakeOrder = -101;  // before the elements that stretch with it
}

void CanvasGroup::Describe(Description& group) {
    group.Fields<&CanvasGroup::alpha, &CanvasGroup::isInteractable, &CanvasGroup::blocksInput,
                 &CanvasGroup::ignoresParents>();
}

Canvas* Canvas::Of(const SceneObject& element) { return element.GetInParents<Canvas>(); }

Vector Canvas::ScreenPlaceOf(const SceneObject& thing) {
    if (const Canvas* canvas = Of(thing)) return canvas->ToScreen(thing.WorldPosition());
    const Camera* camera = Camera::Main();
    return camera ? camera->ToScreen(thing.WorldPosition()) : thing.WorldPosition();
}

Vector Canvas::ToScreen(Vector worldPlace) const {
    const Camera* camera = mode == Mode::Overlay ? nullptr : Camera::Main();
    return camera ? camera->ToScreen(worldPlace) : worldPlace;
}

Vector Canvas::FromScreen(Vector screenPlace) const {
    const Camera* camera = mode == Mode::Overlay ? nullptr : Camera::Main();
    return camera ? camera->ToWorld(screenPlace) : screenPlace;
}

Vector Canvas::FromScreen(const SceneObject& element, Vector screenPlace) {
    const Canvas* canvas = Of(element);
    return canvas ? canvas->FromScreen(screenPlace) : screenPlace;
}

void Canvas::Fit() {
    if (mode == Mode::World) return;
    const Camera* camera = mode == Mode::Camera ? Camera::Main() : nullptr;
    const float scale = camera ? 1 / camera->PixelsPerUnit() : 1;
    Object().scale = {scale, scale, 1};
    Object().SetWorldPosition(FromScreen(ScreenSize / 2));
    GetOrAdd<Rectangle>().SetSize(ScreenSize);
}

void Canvas::OnDisable() { Routines::StopAll(*this); }

void Canvas::OnShow(Sight& sight) const {
    if (!isVisible) sight.Hide();
    else if (mode == Mode::Overlay) sight.BeginOverlay(Height());
    else sight.BeginCanvas(layer, order);
}

void CanvasGroup::OnShow(Sight& sight) const { sight.Fade(alpha, ignoresParents); }

Routine Canvas::Arrange() {
    for (;;) {
        co_await EndOfFrame();
        Fit();
        LayoutGroup::ArrangeAll(Object(), false);
    }
}
