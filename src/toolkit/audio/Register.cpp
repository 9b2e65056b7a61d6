#include "toolkit/audio/AudioManager.h"
#include "toolkit/audio/MusicManager.h"

void RegisterToolkitAudio() {
    Content::Register<AudioManager>();
    Content::Register<MusicManager>();
    Content::Register<SoundEmitter>();
}
