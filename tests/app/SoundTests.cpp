#include "app/Game.h"
#include "toolkit/audio/AudioManager.h"
#include <doctest/doctest.h>

TEST_CASE("every signal is heard as one sound, not as another one's too; music may change with it") {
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
        const auto count = [&](AudioGroup group) {
            return std::ranges::count_if(
                voices, [group](const AudioSource* voice) { return voice->group == group && voice->IsPlaying(); });
        };
        const auto effects = count(AudioGroup::Effects), music = count(AudioGroup::Music);
        CHECK((effects == 1 || (effects == 0 && music == 1)));
        CHECK(music <= 1);
        manager.Get<AudioManager>()->StopAllSounds();
        world.Frame(0.1f);
    }
}
