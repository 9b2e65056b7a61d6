#include "audio/Audio.h"
#include "engine/Register.h"
#include <SDL.h>
#include <SDL_mixer.h>
#include <doctest/doctest.h>

static std::string Wave(uint32_t samples) {  // 8000 a second, one channel, two bytes each
    std::string bytes = "RIFF....WAVEfmt ";
    const auto add = [&](auto number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); };
    add(uint32_t{16});
    add(uint16_t{1});
    add(uint16_t{1});
    add(uint32_t{8000});
    add(uint32_t{16000});
    add(uint16_t{2});
    add(uint16_t{16});
    bytes += "data";
    add(samples * 2);
    return bytes.append(samples * 2, '\1');
}

TEST_CASE("a sound ends in time, with and without a device") {
    RegisterEngine();
    Content::Put("click.wav", Wave(4000));
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    for (const bool hasDevice : {false, true}) {
        CAPTURE(hasDevice);
        if (hasDevice) REQUIRE(Audio::OpenDevice());
        {
            World world;
            AudioSource& source = world.Root().AddChild("source").Add<AudioSource>();
            source.sound = Content::Get<Sound>("click");
            CHECK(source.sound->Seconds() == 0.5f);
            source.Play();
            world.Run(0.4f);
            CHECK(source.IsPlaying());
            world.Run(0.2f);
            CHECK(!source.IsPlaying());

            source.pitch = 2;
            source.Play();
            world.Run(0.3f);
            CHECK(!source.IsPlaying());
            source.loops = true;
            source.Play();
            world.Run(5);
            CHECK(source.IsPlaying());
            if (hasDevice) {
                SDL_Delay(100);  // the earlier ones fade out
                CHECK(Mix_Playing(-1) == 1);
            }
            Audio::SetPaused(true);
            AudioSource& later = world.Root().AddChild("later").Add<AudioSource>();
            later.sound = source.sound;
            later.Play();
            if (hasDevice) CHECK(Mix_Paused(-1) == 2);
            later.Stop();
            if (hasDevice) CHECK(Mix_Playing(-1) == 1);
            Audio::SetPaused(false);
            CHECK(source.IsPlaying());
            if (hasDevice) CHECK(Mix_Paused(-1) == 0);
            source.Object().SetActive(false);
            CHECK(!source.IsPlaying());
        }
        Audio::CloseDevice();
    }
}
