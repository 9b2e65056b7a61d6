#include "core/MeshFlash.h"
#include "render/Renderer.h"

void MeshFlash::Describe(Description& flash) {
    flash.Fields<&MeshFlash::_renderer, &MeshFlash::_flashColor, &MeshFlash::_flashDuration>();
    flash.Operations<&MeshFlash::FlashOnHit>();
}

void MeshFlash::OnWake() {
    if (_renderer) _originalColor = _renderer->flash;
}

void MeshFlash::FlashOnHit() {
    if (!_renderer) return Log::Error("No material found");
    _flash.Stop();
    if (Object().IsActiveInScene()) _flash = Flash();
}

Routine MeshFlash::Flash() {
    _renderer->flash = _flashColor;
    co_await GameSeconds(_flashDuration);
    ShowOriginal();
}

void MeshFlash::ShowOriginal() {
    if (_renderer) _renderer->flash = _originalColor;
}
