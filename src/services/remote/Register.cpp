#include "services/remote/RemoteConfigManager.h"

void RegisterRemote() {
    Content::Register<RemoteConfigManager>();
    Content::Register<RemoteSystemManager>();
}
