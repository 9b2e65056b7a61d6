#pragma once
#include "audio/Audio.h"

// The settings of one audio source, for a file to keep. Sound is flat here, so there are none for places and rooms.
struct SoundData {
    static void Describe(Description& sound) {
        sound.Fields<&SoundData::clip, &SoundData::mixerGroup, &SoundData::loop, &SoundData::playOnAwake,
                     &SoundData::mute, &SoundData::volume, &SoundData::pitch>();
    }
    void ApplyTo(AudioSource& source) const {
        source.sound = clip;
        source.group = mixerGroup;
        source.loops = loop;
        source.volume = mute ? 0 : volume;
        source.pitch = pitch;
        if (playOnAwake) source.Play();
    }

    Ref<Sound> clip;
    AudioGroup mixerGroup = AudioGroup::Effects;
    bool loop = false, playOnAwake = false, mute = false;
    float volume = 1, pitch = 1;
};
