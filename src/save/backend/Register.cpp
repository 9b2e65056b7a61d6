#include "save/backend/NakamaManager.h"

void RegisterBackend() { Content::Register<NakamaManager>(); }
