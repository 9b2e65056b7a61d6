#include "units/towers/IceCube.h"
#include "render/Renderer.h"

void IceCube::Describe(Description& ice) {
    ice.Fields<&IceCube::scaleRoot, &IceCube::visualRoot, &IceCube::dewVfx, &IceCube::endVfx>();
}

void IceCube::ShowIce() {
    _isAlive = true;
    Object().position = {};
    scaleRoot->scale = {1, 1, 1};
    dewVfx->Play();
    Tweens::KillAll(*visualRoot);
    visualRoot->scale = {0, 0, 1};
    Tween::Scale(*visualRoot, {1, 1, 1}, 0.35f).Along(OutBack);
}

void IceCube::BreakIce() {
    if (!_isAlive) return;
    _isAlive = false;
    Tweens::KillAll(*visualRoot);
    visualRoot->scale = {0, 0, 1};
    dewVfx->Stop();
    endVfx->Play();
}
