#include "core/MeshFlash.h"
#include "core/Register.h"
#include "engine/Register.h"
#include "render/Renderer.h"
#include <doctest/doctest.h>

TEST_CASE("a flash is over after its time, or with the object that it colours") {
    RegisterEngine();
    RegisterCore();
    Content::Open({});
    Content::Put(
        "Target.json",
        R"({"SpriteRenderer": {}, "MeshFlash": {"renderer": "@", "flashColor": "#FF0000", "flashDuration": 0.1}})");
    World world;
    SceneObject& target = Content::Get<TemplateFile>("Target")->Make(world.Root());
    const auto isRed = [&] { return target.Get<SpriteRenderer>()->flash == Colour::Hex(0xFF0000); };
    target.Get<MeshFlash>()->FlashOnHit();
    CHECK(isRed());
    world.Run(0.2f);
    CHECK(!isRed());
    target.Get<MeshFlash>()->FlashOnHit();
    target.SetActive(false);
    CHECK(!isRed());
}
