#include "audio/Audio.h"

void RegisterAudio() {
    Content::RegisterFiles<Sound>(".wav");
    Content::RegisterFiles<Sound>(".ogg");
    Content::Register<AudioSource>();
}
