#pragma once
#include "audio/Audio.h"
#include "toolkit/Singletons.h"
#include <deque>

// Plays one piece of music after another and fades each into the next. Once the list is empty it is silent.
class MusicManager : public Utilities::PersistentSingleton<MusicManager> {
public:
    static void Describe(Description& manager);
    void AddToPlaylist(Sound& clip);
    void PlayNextTrack();
    void Clear() { _playlist.clear(); }  // the present one goes on
    void Play(Sound& clip);

private:
    void OnStart() override;
    void OnFrame() override;
    void CrossFade();

    std::vector<Ref<Sound>> _initialPlaylist;
    std::deque<Ref<Sound>> _playlist;
    Ref<AudioSource> _current, _previous;
    float _fading = 0;  // seconds since the change; 0: no fade runs
};

// Loudness as the ear hears it.
namespace AudioExtensions {
float ToLogarithmicVolume(float sliderValue);  // decibels
float ToLogarithmicFraction(float fraction);
}
