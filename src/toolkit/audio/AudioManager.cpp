#include "toolkit/audio/AudioManager.h"
#include "render/Display.h"
#include "scene/Time.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/audio/SoundData.h"
#include <random>

void AudioData::Describe(Description& sound) {
    using Self = AudioData;
    sound.Fields<&Self::AudioSignal, &Self::groupType, &Self::AudioClips, &Self::Volume, &Self::PitchMin,
                 &Self::PitchMax, &Self::Loop, &Self::MaxConcurrentInstances, &Self::MinReplayDelay,
                 &Self::MaxPlaysPerFrame, &Self::ReplaceOldestInstance, &Self::DuplicateVolumeMultiplier>();
}

// Of its own chance: the game's draws stay the game's, whatever is heard.
static float Between(float low, float high) {
    static std::random_device chance;
    return std::lerp(low, high, std::generate_canonical<float, 24>(chance));
}

void SoundEmitter::Play(const AudioData& data, Sound& clip, float volume) {
    Object().SetActive(true);
    _data = &data;
    const float pitch = data.PitchMin == data.PitchMax ? data.PitchMin : Between(data.PitchMin, data.PitchMax);
    const SoundData sound{.clip = clip,
                          .mixerGroup = data.IsMusicGroup() ? AudioGroup::Music : AudioGroup::Effects,
                          .loop = data.Loop && data.IsMusicGroup(),
                          .playOnAwake = true,
                          .volume = volume,
                          .pitch = pitch};
    sound.ApplyTo(GetOrAdd<AudioSource>());
}

SoundEmitter& SoundEmitter::WithRandomPitch(float min, float max) {
    auto& source = GetOrAdd<AudioSource>();
    source.pitch += Between(min, max);
    if (IsSounding()) source.Play();
    return *this;
}

void SoundEmitter::Stop() {
    _data = nullptr;
    Get<AudioSource>()->Stop();
    Get<EzPoolObject>()->ReturnToPool();
}

void SoundEmitter::OnFrame() {
    if (_data && !Get<AudioSource>()->IsPlaying()) Stop();
}

void AudioManager::Describe(Description& manager) {
    using Self = AudioManager;
    manager.Fields<&Self::_audioDataList, &Self::_soundEmitterPool, &Self::_musicVolume, &Self::_sfxVolume,
                   &Self::_maxSimultaneousSFX, &Self::_maxSimultaneousMusic, &Self::_softSfxLimit,
                   &Self::_globalSfxVolumeAtHardLimit>();
}

void AudioManager::OnWake() {
    SingletonNonpersistent::OnWake();
    for (size_t index = 0; index < _audioDataList.size(); ++index) {
        AudioData& data = _audioDataList[index];
        data.MaxConcurrentInstances = std::max(data.MaxConcurrentInstances, 1);
        data.MaxPlaysPerFrame = std::max(data.MaxPlaysPerFrame, 1);
        data.DuplicateVolumeMultiplier = std::clamp(data.DuplicateVolumeMultiplier, 0.1f, 1.f);
        if (data.AudioSignal) data.AudioSignal->AddListener<&AudioManager::PlayAudioData>(this, index);
        else Log::Warning("Audio data found with null AudioSignal reference");
    }
    Display::OnAwayEvent.Add<&AudioManager::OnAway>(this);
    ApplyInitialVolumeSettings();
}

void AudioManager::ApplyInitialVolumeSettings() {
    SetVolume(AudioGroupType::SFX, _sfxVolume);
    SetVolume(AudioGroupType::MUSIC, _musicVolume);
}

void AudioManager::SetVolume(AudioGroupType group, float volume) {
    const bool isMusic = group == AudioGroupType::MUSIC;
    (isMusic ? _musicVolume : _sfxVolume) = std::clamp(volume, 0.f, 1.f);
    const int decibels = VNTUtility::MapToInt(volume, 0, 1, -80, 0);
    Audio::SetVolume(isMusic ? AudioGroup::Music : AudioGroup::Effects, static_cast<float>(decibels));
    if (_missedMusic && IsGroupAllowedToPlay(AudioGroupType::MUSIC)) PlayAudioData(*std::exchange(_missedMusic, {}));
}

void AudioManager::PlaySound(const Signal* audioSignal) {
    if (!audioSignal) return;
    for (size_t index = _audioDataList.size(); index-- > 0;)
        if (_audioDataList[index].AudioSignal == audioSignal) return PlayAudioData(index);
    Log::Warning("No audio data found for signal: ", audioSignal->FileName());
}

void AudioManager::PlayAudioData(size_t index) {
    AudioData& data = _audioDataList[index];
    if (!IsGroupAllowedToPlay(data.groupType)) {
        if (data.IsMusicGroup()) _missedMusic = index;
        return;
    }
    if (!_soundEmitterPool) return;
    if (data.AudioClips.empty()) return;
    const size_t last = data.AudioClips.size() - 1;
    Sound* clip = data.AudioClips[std::min(static_cast<size_t>(Between(0, static_cast<float>(last + 1))), last)];
    if (!clip) return;
    if (data._lastFrame != Time::Frame()) data._playsThisFrame = 0;
    if (!CanPlayAudioData(data) || !EnsureVoiceBudget(data)) return;
    auto* emitter = _soundEmitterPool->GetPoolObject<SoundEmitter>(&Object());
    if (!emitter) return;

    emitter->Play(data, *clip, CalculateFinalVolume(data));
    data._lastPlayTime = Time::Real();
    data._lastFrame = Time::Frame();
    ++data._playsThisFrame;
    _activeSoundEmitterList.emplace_back(emitter);
}

bool AudioManager::CanPlayAudioData(const AudioData& data) {
    if (Time::Real() - data._lastPlayTime < data.MinReplayDelay || data._playsThisFrame >= data.MaxPlaysPerFrame)
        return false;
    const bool isCrowded = !data.IsMusicGroup() && CountOf(AudioGroupType::SFX) >= _softSfxLimit;
    const int allowed = isCrowded ? std::max(data.MaxConcurrentInstances - 1, 1) : data.MaxConcurrentInstances;
    return CountOf(data) < allowed || (data.ReplaceOldestInstance && StopOldestOf(data));
}

// An effect always finds a voice; music only when it may replace another.
bool AudioManager::EnsureVoiceBudget(const AudioData& data) {
    if (CountOf(data.groupType) < (data.IsMusicGroup() ? _maxSimultaneousMusic : _maxSimultaneousSFX)) return true;
    if (data.IsMusicGroup()) return data.ReplaceOldestInstance && StopOldestOf(AudioGroupType::MUSIC);
    return (data.ReplaceOldestInstance && StopOldestOf(data)) || StopOldestOf(AudioGroupType::SFX);
}

float AudioManager::CalculateFinalVolume(const AudioData& data) {
    float volume = data.Volume * std::pow(data.DuplicateVolumeMultiplier, static_cast<float>(CountOf(data)));
    if (!data.IsMusicGroup())
        volume *= VNTUtility::Map(static_cast<float>(CountOf(AudioGroupType::SFX)), static_cast<float>(_softSfxLimit),
                                  static_cast<float>(_maxSimultaneousSFX), 1, _globalSfxVolumeAtHardLimit);
    return std::clamp(volume, 0.f, 1.f);
}

template <class Which>
int AudioManager::Count(Which which) {
    std::erase_if(_activeSoundEmitterList, [](SoundEmitter* emitter) { return !emitter || !emitter->IsSounding(); });
    return static_cast<int>(
        std::ranges::count_if(_activeSoundEmitterList, [&](SoundEmitter* emitter) { return which(emitter->Data()); }));
}
template <class Which>
bool AudioManager::StopOldest(Which which) {
    for (SoundEmitter& emitter : Living(_activeSoundEmitterList))
        if (emitter.IsSounding() && which(emitter.Data())) {
            emitter.Stop();
            return true;
        }
    return false;
}
int AudioManager::CountOf(const AudioData& data) {
    return Count([&](const AudioData& other) { return &other == &data; });
}
int AudioManager::CountOf(AudioGroupType group) {
    return Count([=](const AudioData& other) { return other.groupType == group; });
}
bool AudioManager::StopOldestOf(const AudioData& data) {
    return StopOldest([&](const AudioData& other) { return &other == &data; });
}
bool AudioManager::StopOldestOf(AudioGroupType group) {
    return StopOldest([=](const AudioData& other) { return other.groupType == group; });
}

void AudioManager::Stop(const Signal* audioSignal) {
    for (size_t i = _activeSoundEmitterList.size(); i-- > 0;) {
        SoundEmitter* emitter = _activeSoundEmitterList[i];
        if (emitter && emitter->IsSounding() && emitter->Data().AudioSignal == audioSignal) return emitter->Stop();
    }
}
void AudioManager::StopAllSounds(std::optional<AudioGroupType> groupTypeToStop) {
    while (StopOldest([=](const AudioData& data) { return !groupTypeToStop || data.groupType == *groupTypeToStop; })) {
    }
}
