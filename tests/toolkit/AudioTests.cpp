/*
 * Plays silent sounds through the audio managers and checks which voices exist and how loud they
 * are. Stage builds a small scene from content made in memory, where a signal leads to an entry of
 * AudioManager's list and from there to a pooled voice. Hear emits signals with a frame after
 * each, and Sounding reads the result back as text, so that number, order and volume are checked
 * in one comparison. The last test does without Stage and drives MusicManager directly.
 */
#include "engine/Register.h"
#include "toolkit/Register.h"
#include "toolkit/audio/AudioManager.h"
#include "toolkit/audio/MusicManager.h"
#include <doctest/doctest.h>

static std::string SilentWave(float seconds) {  // 8 bits, one channel, 8000 a second
    // Writes a number with its lowest byte first, as the wave format wants it: 8000 in four bytes
    // becomes 64, 31, 0, 0.
    const auto number = [](uint32_t value, int bytes) {
        std::string text;
        for (; bytes > 0; --bytes, value >>= 8) text += static_cast<char>(value & 255);
        return text;
    };
    const auto length = static_cast<uint32_t>(seconds * 8000);
    // The 36 are the bytes between the size field and the samples: 4 for "WAVE", 24 for the format
    // chunk and 8 for the head of the data. One second thus has 8000 samples and states 8036.
    // Samples of 8 bits are unsigned, so silence is 128 and not 0.
    return "RIFF" + number(36 + length, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(8000, 4) + number(8000, 4) + number(1, 2) + number(8, 2) + "data" + number(length, 4) +
           std::string(length, '\x80');
}

// A scene with a manager; each sound is named by its signal and lasts a second.
struct Stage : World {
    // The limits are pasted in behind the closed sound list and must therefore begin with a comma.
    // All content has to be there before the manager is made from its template, and the frame at
    // the end lets it start before the first signal is emitted.
    explicit Stage(std::vector<std::pair<std::string, std::string>> sounds, std::string limits = "") {
        RegisterEngine();
        RegisterToolkit();
        Content::Open({});
        Content::Put("one.wav", SilentWave(1));
        Content::Put("Voice.json", R"({"EzPoolObject": {}, "SoundEmitter": {}, "AudioSource": {}})");
        std::string list;
        for (const auto& [name, fields] : sounds) {
            Content::Put(Text(name, ".json"), R"({"Signal": {}})");
            list += Text(R"({"AudioSignal": ")", name, R"(", "AudioClips": ["one"])", fields.empty() ? "" : ", ",
                         fields, "},");
        }
        Content::Put("Manager.json", Text(R"({"AudioManager": {"soundEmitterPool": "@Pool", "audioDataList": [)", list,
                                          "]", limits, R"(},
            "children": [{"name": "Pool", "EzPool": {"poolObject": ["Voice"]}}]})"));
        Content::Get<TemplateFile>("Manager")->Make(Root());
        Frame(0.1f);
    }
    // The frame of 0.05 seconds is long enough for the same sound to be accepted again; 0.03
    // seconds, as the first test shows, is not.
    void Hear(std::string_view name, int times = 1) {
        for (int i = 0; i < times; ++i) {
            Emit(Content::Get<Signal>(name));
            Frame(0.05f);
        }
    }
    std::string Sounding() {  // the volumes of all voices, the oldest first
        std::string volumes;
        for (const auto& source : Root().GetAllInChildren<AudioSource>())
            volumes += Text(volumes.empty() ? "" : " ", source->volume);
        return volumes;
    }
};

TEST_CASE("an emitted signal is heard: not twice at once, later ones quieter, up to its limit") {
    Stage stage({{"Shot", ""}});
    const auto* shot = Content::Get<Signal>("Shot");
    for (int i = 0; i < 3; ++i) Emit(shot);
    CHECK(stage.Sounding() == "0.5");
    stage.Frame(0.03f);
    Emit(shot);  // too soon
    CHECK(stage.Sounding() == "0.5");
    stage.Frame(0.03f);
    // Three more signals add only one voice, because two of this sound are the limit. The second
    // one is damped by the default factor: 0.5 × 0.8 = 0.4.
    stage.Hear("Shot", 3);
    CHECK(stage.Sounding() == "0.5 0.4");
    stage.Run(1.2f, 0.1f);
    CHECK(stage.Sounding() == "");
    stage.Hear("Shot");
    CHECK(stage.Sounding() == "0.5");
}

TEST_CASE("where there are too many voices the oldest makes room, but music only when it is told to") {
    Stage stage(
        {{"A", R"("Volume": 1, "MaxConcurrentInstances": 9, "DuplicateVolumeMultiplier": 1)"},
         {"B", R"("ReplaceOldestInstance": true, "MaxConcurrentInstances": 1)"},
         {"Song", R"("groupType": "MUSIC", "Loop": true, "Volume": 0.25)"},
         {"Theme", R"("groupType": "MUSIC", "ReplaceOldestInstance": true, "Volume": 0.125)"}},
        R"(, "maxSimultaneousSFX": 4, "softSfxLimit": 2, "globalSfxVolumeAtHardLimit": 0.5, "maxSimultaneousMusic": 1)");
    // Damping runs from the soft limit of 2 to the hard limit of 4, where half the volume would be
    // left. The fourth voice finds three playing, halfway between, and starts at 0.75.
    stage.Hear("A", 4);
    CHECK(stage.Sounding() == "1 1 1 0.75");  // damped from the soft limit on
    // With four voices the oldest is dropped first, so the new one again finds three and gets
    // 0.75. Voices that already play keep the volume they started with.
    stage.Hear("A");
    CHECK(stage.Sounding() == "1 1 0.75 0.75");
    // The first B pushes out the oldest A, and each further one replaces the B before it, so the
    // other three remain. Its volume is the default 0.5 × 0.75 = 0.375.
    stage.Hear("B", 3);
    CHECK(stage.Sounding() == "1 0.75 0.75 0.375");

    AudioManager::Instance()->StopAllSounds(AudioGroupType::SFX);
    stage.Hear("Song");
    // Three seconds outlast the one-second clip, so only the loop keeps the song alive. The second
    // Song is refused because one piece of music is the limit, while Theme may replace the oldest
    // and does.
    stage.Run(3, 0.1f);
    stage.Hear("Song");
    CHECK(stage.Sounding() == "0.25");
    stage.Hear("Theme");
    CHECK(stage.Sounding() == "0.125");
    AudioManager::Instance()->Stop(Content::Get<Signal>("Theme"));
    CHECK(stage.Sounding() == "");
}

TEST_CASE("volumes are set in decibels, and at none nothing starts") {
    Stage stage({{"A", ""}});
    AudioManager& manager = *AudioManager::Instance();
    struct Case {
        float volume, stored, decibels;
    };
    for (const auto& [volume, stored, decibels] :
         {Case{0.5f, 0.5f, -40}, Case{0.37f, 0.37f, -50}, Case{1.7f, 1, 0}, Case{0, 0, -80}}) {
        manager.SetVolume(AudioGroupType::SFX, volume);
        CHECK(manager.GetVolume(AudioGroupType::SFX) == stored);
        CHECK(Audio::Volume(AudioGroup::Effects) == decibels);
    }
    stage.Hear("A");
    CHECK(stage.Sounding() == "");
    Log::Capture log;
    Content::Put("Unknown.json", R"({"Signal": {}})");
    manager.PlaySound(Content::Get<Signal>("Unknown"));
    CHECK(log.Has("No audio data found for signal: Unknown"));
    // Signals outlive the scene's objects, so a destroyed manager must have stopped listening, or
    // the next emission would reach an object that is gone.
    DestroyNow(manager.Object());
    stage.Hear("A");  // nobody listens any more
}

TEST_CASE("music that was switched off while its scene came is there once it is switched on") {
    Stage stage(
        {{"Lobby", R"("groupType": "MUSIC", "Volume": 0.3)"}, {"Battle", R"("groupType": "MUSIC", "Volume": 0.6)"}});
    AudioManager::Instance()->SetVolume(AudioGroupType::MUSIC, 0);
    stage.Hear("Lobby");
    stage.Hear("Battle");
    CHECK(stage.Sounding() == "");
    AudioManager::Instance()->SetVolume(AudioGroupType::MUSIC, 0.5f);
    // Switching on happens at the first change away from 0; the second change must not start the
    // piece again. Only the latest one, Battle, returns, and its voice shows its own 0.6, since
    // the group's volume is kept apart from it.
    AudioManager::Instance()->SetVolume(AudioGroupType::MUSIC, 1);
    CHECK(stage.Sounding() == "0.6");
}

TEST_CASE("one piece of music fades into the next") {
    World world;
    RegisterEngine();
    Content::Open({});
    for (const auto name : {"one.wav", "two.wav"}) Content::Put(name, SilentWave(2));
    auto& music = world.Root().AddChild("music").Add<MusicManager>();
    const auto volumes = [&] {
        std::string all;
        // Whole percentages in the order of the sources, so small rounding errors in the fade do
        // not matter.
        for (const auto& source : music.Object().GetAllInChildren<AudioSource>())
            all += Text(static_cast<int>(std::lround(source->volume * 100)), ' ');
        return all;
    };
    music.AddToPlaylist(*Content::Get<Sound>("one"));
    music.AddToPlaylist(*Content::Get<Sound>("two"));
    world.Run(1.5f, 0.1f);
    CHECK(volumes() == "100 ");
    music.Play(*Content::Get<Sound>("one"));  // the same: nothing changes
    CHECK(volumes() == "100 ");
    music.PlayNextTrack();
    world.Run(0.5f, 0.1f);
    // Half a second into the change both pieces play, and their shares add up to 100. After 1.1
    // seconds the fade is over and only one source is left.
    CHECK(volumes() == "26 74 ");
    world.Run(0.6f, 0.1f);
    CHECK(volumes() == "100 ");
}
