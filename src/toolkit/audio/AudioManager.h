#pragma once
#include "audio/Audio.h"
#include "toolkit/EzPool.h"
#include "toolkit/Signal.h"

enum class AudioGroupType { SFX, MUSIC };

// What is heard when a signal is emitted.
struct AudioData {
    static void Describe(Description& sound);
    bool IsMusicGroup() const { return groupType == AudioGroupType::MUSIC; }

    Ref<Signal> AudioSignal;
    AudioGroupType groupType = AudioGroupType::SFX;
    std::vector<Ref<Sound>> AudioClips;  // any of them
    float Volume = 0.5f;
    float PitchMin = 1, PitchMax = 1;
    bool Loop = false;  // music only
    int MaxConcurrentInstances = 2;
    float MinReplayDelay = 0.04f;  // real seconds between two starts
    int MaxPlaysPerFrame = 1;
    bool ReplaceOldestInstance = false;      // instead of being refused at a limit
    float DuplicateVolumeMultiplier = 0.8f;  // for each one that sounds already

private:
    friend class AudioManager;
    double _lastPlayTime = -1000;
    long long _lastFrame = -1;
    int _playsThisFrame = 0;
};

// One voice. It goes back to its pool when its sound is over.
class SoundEmitter : public Component {
public:
    void Play(const AudioData& data, Sound& clip, float volume);
    void Stop();
    SoundEmitter& WithRandomPitch(float min = -0.05f, float max = 0.05f);  // so much more, from its start again
    bool IsSounding() const { return _data; }
    const AudioData& Data() const { return *_data; }

private:
    void OnFrame() override;
    void OnDisable() override { _data = nullptr; }
    const AudioData* _data = nullptr;  // of the manager, whose child it is while it sounds
};

// Plays all sounds of the game. Features emit signals; this decides whether they are heard, how loud, and which older
// one makes room.
class AudioManager : public SingletonNonpersistent<AudioManager> {
public:
    static void Describe(Description& manager);

    void PlaySound(const Signal* audioSignal);
    void Stop(const Signal* audioSignal);  // the newest one
    void StopAllSounds(std::optional<AudioGroupType> groupTypeToStop = {});

    // 0 to 1; at 0 no new ones start, but the last music does once it may be heard.
    void SetVolume(AudioGroupType group, float volume);
    void ApplyInitialVolumeSettings();
    float GetVolume(AudioGroupType group) const { return group == AudioGroupType::MUSIC ? _musicVolume : _sfxVolume; }
    bool IsGroupAllowedToPlay(AudioGroupType group) const { return GetVolume(group) > 0; }

private:
    void OnWake() override;
    void OnAway(bool isAway) { Audio::SetPaused(isAway); }
    void PlayAudioData(size_t index);
    bool CanPlayAudioData(const AudioData& data);
    bool EnsureVoiceBudget(const AudioData& data);
    float CalculateFinalVolume(const AudioData& data);

    // Of those that sound at the moment, the oldest first.
    template <class Which> int Count(Which which);
    template <class Which> bool StopOldest(Which which);
    int CountOf(const AudioData& data);
    int CountOf(AudioGroupType group);
    bool StopOldestOf(const AudioData& data);
    bool StopOldestOf(AudioGroupType group);

    std::vector<AudioData> _audioDataList;
    Ref<EzPool> _soundEmitterPool;
    std::vector<Ref<SoundEmitter>> _activeSoundEmitterList;
    std::optional<size_t> _missedMusic;  // what would play if music were on
    float _musicVolume = 0.5f, _sfxVolume = 0.5f;
    int _maxSimultaneousSFX = 20, _maxSimultaneousMusic = 2;
    int _softSfxLimit = 12;  // from here on effects get fewer and quieter
    float _globalSfxVolumeAtHardLimit = 0.75f;
};
