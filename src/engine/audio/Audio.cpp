#include "audio/Audio.h"
#include "base/Log.h"
#include "scene/Time.h"
#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <array>
#include <cstring>

constexpr int Voices = 32, SamplesASecond = 44100;
constexpr float Silence = -80;
constexpr int EffectFade = 15, MusicFade = 500;  // milliseconds; a sound cut off within a wave clicks

static std::array<Ref<AudioSource>, Voices> speakers;        // whose sound each voice plays
static std::array<std::shared_ptr<void>, Voices> fadingOut;  // what a voice still needs after its source has stopped
static float decibels[] = {0, 0};                            // of each group
static bool hasDevice = false, isAllPaused = false;

bool Audio::OpenDevice() {
    if (hasDevice) return true;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    // 0: exactly so, as Pitched expects.
    hasDevice = Mix_OpenAudioDevice(SamplesASecond, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
    if (hasDevice) Mix_AllocateChannels(Voices);
    else SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return hasDevice;
}

void Audio::CloseDevice() {
    if (!std::exchange(hasDevice, false)) return;
    speakers.fill(nullptr);
    fadingOut.fill(nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Audio::SetVolume(AudioGroup group, float volume) {
    decibels[static_cast<int>(group)] = std::clamp(volume, Silence, 0.f);
}
float Audio::Volume(AudioGroup group) { return decibels[static_cast<int>(group)]; }

void Audio::SetPaused(bool isPaused) {
    isAllPaused = isPaused;
    if (!hasDevice) return;
    if (isPaused) Mix_Pause(-1);
    else Mix_Resume(-1);
}

template <class Number>
static Number At(const std::string& bytes, size_t place) {  // 0 behind the end
    Number number{};
    if (place + sizeof number <= bytes.size()) std::memcpy(&number, bytes.data() + place, sizeof number);
    return number;
}

// From the file's own head and tail, so that a sound knows its length where nothing can play it.
static float LengthOf(const std::string& bytes) {
    if (bytes.starts_with("RIFF")) {
        uint32_t bytesASecond = 0;
        for (size_t chunk = 12; chunk + 8 <= bytes.size();
             chunk += 8 + ((At<uint32_t>(bytes, chunk + 4) + size_t{1}) & ~size_t{1})) {
            if (bytes.compare(chunk, 4, "fmt ") == 0) bytesASecond = At<uint32_t>(bytes, chunk + 16);
            if (bytes.compare(chunk, 4, "data") == 0 && bytesASecond)
                return static_cast<float>(std::min<size_t>(At<uint32_t>(bytes, chunk + 4), bytes.size() - chunk - 8)) /
                       static_cast<float>(bytesASecond);
        }
        return 0;
    }
    const size_t head = bytes.find("\x01vorbis"), lastPage = bytes.rfind("OggS");
    const auto samplesASecond = head == std::string::npos ? 0 : At<uint32_t>(bytes, head + 12);
    return samplesASecond && lastPage != std::string::npos
               ? static_cast<float>(At<int64_t>(bytes, lastPage + 6)) / static_cast<float>(samplesASecond)
               : 0;
}

void Sound::LoadBytes(std::string bytes) {
    _seconds = LengthOf(bytes);
    if (_seconds <= 0) Log::Error("'", path, "' is no sound");
}

static void FreeChunk(void* chunk) { Mix_FreeChunk(static_cast<Mix_Chunk*>(chunk)); }

static std::shared_ptr<void> Decoded(const Sound& sound) {
    std::string bytes;
    if (!Content::ReadFile(sound.path + ".wav", bytes)) Content::ReadFile(sound.path + ".ogg", bytes);
    return {Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1), FreeChunk};
}

// The same sound, faster and higher or slower and deeper.
static std::shared_ptr<void> Pitched(const Mix_Chunk& chunk, float pitch) {
    struct Sample {
        int16_t left, right;
    };
    const auto* from = reinterpret_cast<const Sample*>(chunk.abuf);
    const size_t count = chunk.alen / sizeof(Sample), newCount = static_cast<size_t>(static_cast<float>(count) / pitch);
    auto* to = static_cast<Sample*>(SDL_malloc(std::max<size_t>(newCount, 1) * sizeof(Sample)));
    for (size_t i = 0; i < newCount; ++i) {
        const double place = static_cast<double>(i) * pitch;
        const size_t before = std::min(static_cast<size_t>(place), count - 1), after = std::min(before + 1, count - 1);
        const float share = static_cast<float>(place - static_cast<double>(before));
        to[i] = {static_cast<int16_t>(std::lerp(from[before].left, from[after].left, share)),
                 static_cast<int16_t>(std::lerp(from[before].right, from[after].right, share))};
    }
    Mix_Chunk* made = Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(to), static_cast<Uint32>(newCount * sizeof(Sample)));
    made->allocated = 1;  // its samples are freed with it
    return {made, FreeChunk};
}

void AudioSource::Describe(Description& source) {
    source.Fields<&AudioSource::sound, &AudioSource::volume, &AudioSource::pitch, &AudioSource::loops,
                  &AudioSource::group>();
}

void AudioSource::Play() {
    Stop();
    if (!sound || !(pitch > 0)) return;
    _endsAt = Time::Real() + sound->_seconds / pitch;
    if (!hasDevice) return;
    std::shared_ptr<void> kept = sound->_decoded ? sound->_decoded : Decoded(*sound);
    if (group != AudioGroup::Music) sound->_decoded = kept;  // a minute of music takes 10 MB, and is soon read again
    const auto* decoded = static_cast<const Mix_Chunk*>(kept.get());
    if (!decoded || decoded->alen == 0) return;
    _chunk = pitch == 1 ? kept : Pitched(*decoded, pitch);
    _voice = Mix_PlayChannel(-1, static_cast<Mix_Chunk*>(_chunk.get()), loops ? -1 : 0);
    if (_voice < 0) return;  // too many at once: this one isn't heard
    speakers[static_cast<size_t>(_voice)] = this;
    fadingOut[static_cast<size_t>(_voice)] = nullptr;
    SetVoice();
    if (isAllPaused) Mix_Pause(_voice);
}

void AudioSource::Stop() {
    _endsAt = 0;
    if (HasVoice()) {
        if (isAllPaused) Mix_HaltChannel(_voice);  // it would never fade
        else Mix_FadeOutChannel(_voice, group == AudioGroup::Music ? MusicFade : EffectFade);
        speakers[static_cast<size_t>(_voice)] = nullptr;
        fadingOut[static_cast<size_t>(_voice)] = _chunk;
    }
    _voice = -1;
    _chunk.reset();
}

bool AudioSource::IsPlaying() const { return _endsAt > 0 && (loops || Time::Real() < _endsAt); }
bool AudioSource::HasVoice() const { return hasDevice && _voice >= 0 && speakers[static_cast<size_t>(_voice)] == this; }

void AudioSource::SetVoice() {
    const float loud = Audio::Volume(group) <= Silence ? 0 : std::pow(10.f, Audio::Volume(group) / 20);
    Mix_Volume(_voice, static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * loud * MIX_MAX_VOLUME)));
}

void AudioSource::OnFrame() {
    if (_endsAt > 0 && !IsPlaying()) Stop();
    else if (HasVoice()) SetVoice();
}
void AudioSource::OnDisable() { Stop(); }
