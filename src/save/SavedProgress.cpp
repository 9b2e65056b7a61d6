#include "save/SavedProgress.h"
#include "assets/Content.h"
#include "save/NakamaManager.h"

void RegisterSavedProgress() { Content::Register<NakamaManager>(); }
