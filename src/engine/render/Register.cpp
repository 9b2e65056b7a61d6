#include "render/Camera.h"
#include "render/Renderer.h"
#include "render/Sprite.h"

void RegisterRender() {
    Content::RegisterFiles<Sprite>(".png");
    Content::Register<Plate, SpriteRenderer, LineRenderer, TrailRenderer, ParticleEffect, SortingGroup, Camera, CameraView>();
}
