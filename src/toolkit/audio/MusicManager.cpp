#include "toolkit/audio/MusicManager.h"
#include "scene/Time.h"
#include "toolkit/audio/SoundData.h"

float AudioExtensions::ToLogarithmicVolume(float sliderValue) {
    return 20 * std::log10(std::max(sliderValue, 0.0001f));
}
float AudioExtensions::ToLogarithmicFraction(float fraction) { return std::log10(9 * fraction + 1); }

void MusicManager::Describe(Description& manager) { manager.Fields<&MusicManager::_initialPlaylist>(); }

void MusicManager::OnStart() {
    for (Sound& clip : Living(_initialPlaylist)) AddToPlaylist(clip);
}

void MusicManager::AddToPlaylist(Sound& clip) {
    _playlist.emplace_back(clip);
    if (!_current && !_previous) PlayNextTrack();
}

void MusicManager::PlayNextTrack() {
    if (_playlist.empty()) return;
    const Ref<Sound> next = _playlist.front();
    _playlist.pop_front();
    if (next) Play(*next);
}

void MusicManager::Play(Sound& clip) {
    if (_current && _current->sound == &clip) return;
    if (_previous) Destroy(*_previous);
    _previous = _current;
    _current = Object().Add<AudioSource>();
    SoundData{.clip = clip, .mixerGroup = AudioGroup::Music, .playOnAwake = true, .volume = 0}.ApplyTo(*_current);
    _fading = 0.001f;
}

void MusicManager::OnFrame() {
    if (_fading > 0) CrossFade();
    if (_current && !_current->IsPlaying()) PlayNextTrack();
}

void MusicManager::CrossFade() {
    _fading += Time::Step();
    const float share = AudioExtensions::ToLogarithmicFraction(std::min(_fading, 1.f));
    if (_current) _current->volume = share;
    if (_previous) _previous->volume = 1 - share;
    if (_fading < 1) return;
    _fading = 0;
    if (_previous) Destroy(*_previous);
}
