#include "assets/Content.h"

void RegisterAudio() {}
