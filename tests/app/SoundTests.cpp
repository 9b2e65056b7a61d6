#include "app/Game.h"
#include "assets/Template.h"
#include "scene/World.h"
#include "toolkit/audio/AudioManager.h"
#include <doctest/doctest.h>

TEST_CASE("every signal is heard as one sound, not as another one's too") {
    RegisterGame();
    OpenContent();
    World world;
    auto& manager = Content::Get<TemplateFile>("toolkit/AudioManager")->Make(world.Root());
    const auto signals = Content::All<Signal>("toolkit/signals");
    REQUIRE(!signals.empty());
    for (const Signal& signal : Living(signals)) {
        CAPTURE(signal.path);
        signal.Emit();
        const auto voices = manager.GetAllInChildren<AudioSource>();
        CHECK(std::ranges::count_if(voices, &AudioSource::IsPlaying) == 1);
        manager.Get<AudioManager>()->StopAllSounds();
        world.Frame(0.1f);
    }
}
