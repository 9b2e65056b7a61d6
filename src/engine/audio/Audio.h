#pragma once
#include "assets/Content.h"
#include "scene/SceneObject.h"

// A sound effect or a piece of music, from a .wav or .ogg file.
class Sound : public Asset {
public:
    float Seconds() const { return _seconds; }

private:
    friend class AudioSource;
    // Keeps only its length: the file is read again when it is first played.
    void LoadBytes(std::string bytes) override;
    float _seconds = 0;
    std::shared_ptr<void> _decoded;  // once there is a device to play it on
};

enum class AudioGroup { Effects, Music };

// Plays one sound at a time. Without a device it is silent, but ends when the sound would.
class AudioSource final : public Component {
public:
    static void Describe(Description& source);

    void Play();  // from its start
    void Stop();
    bool IsPlaying() const;

    Ref<Sound> sound;
    float volume = 1;  // 0 to 1; may change while it plays
    float pitch = 1;   // when it starts
    bool loops = false;
    AudioGroup group = AudioGroup::Effects;

private:
    void OnFrame() override;
    void OnDisable() override;
    void SetVoice();  // loud as it should be now
    bool HasVoice() const;
    std::shared_ptr<void> _chunk;  // what the device plays
    int _voice = -1;
    double _endsAt = 0;  // real time
};

struct Audio {
    static void SetVolume(AudioGroup group, float decibels);  // -80 is silence, 0 as recorded
    static float Volume(AudioGroup group);
    static void SetPaused(bool isPaused);  // all that sounds stands still, and so does what begins meanwhile
    static bool OpenDevice();              // false, and silence, when there is none
    static void CloseDevice();
};
