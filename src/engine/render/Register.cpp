#include "render/Camera.h"
#include "render/Renderer.h"
#include "render/Sprite.h"

void RegisterRender() {
    Content::RegisterFiles<Sprite>(".png");
    Content::Register<Plate>();
    Content::Register<SpriteRenderer>();
    Content::Register<LineRenderer>();
    Content::Register<TrailRenderer>();
    Content::Register<ParticleEffect>();
    Content::Register<SortingGroup>();
    Content::Register<Camera>();
    Content::Register<CameraView>();
}
