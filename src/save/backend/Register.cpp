#include "save/backend/NakamaManager.h"
#include "save/backend/TrustedTime.h"
#include "save/backend/session/NakamaEnvironment.h"

void RegisterBackend() {
    Content::Register<NakamaManager>();
    Content::Register<NakamaServerSettings>();
    Content::Register<TrustedTime>();
}
