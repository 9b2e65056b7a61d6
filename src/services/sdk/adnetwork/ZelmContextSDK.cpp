/*
 * Stands between the game and a context library: until Initialize accepts a configuration,
 * RefreshSignal asks nothing and GetLatestSignals gives an empty record. Answers to RefreshSignal
 * go to SaveSignals, perhaps on another thread, so it shares a lock with LatestSignals.
 * GetLatestSignals asks the library itself and doesn't touch the saved copy.
 */
#include "services/sdk/adnetwork/ZelmContextSDK.h"
#include "services/sdk/adnetwork/ZelmLogger.h"

namespace Ostrel::Zelm {

void ZelmContextSDK::Initialize(const ZelmContextSDKConfiguration& config) {
    if (_isInitialized) return;
    // Kept before the checks, so that the debugger screen can show a configuration that was
    // refused.
    LoadedContextSDKConfiguration = config;
    if (!config.enabled)
        return ZelmLogger::LogWarning("ContextSDK could not be initialized because the configuration is disabled.");
    if (config.licenseKey.empty())
        return ZelmLogger::LogWarning("ContextSDK could not be initialized because the license key is empty.");
    // Must come before RefreshBeforeBid, which does nothing without it. A refused configuration
    // leaves it false, so a later call can still succeed.
    _isInitialized = true;
    platformSdk->Initialize(config.licenseKey, config.delay);
    ZelmLogger::LogDebug(Text("ContextSDK is set up, with a delay of ", config.delay, " ms"));
    RefreshBeforeBid();
}

void ZelmContextSDK::RefreshSignal(std::string_view trigger, std::string_view id) {
    if (_isInitialized) platformSdk->GetSignals(trigger, id, [this](Node signals) { SaveSignals(std::move(signals)); });
}

Node ZelmContextSDK::GetLatestSignals() const {
    return _isInitialized ? platformSdk->GetLatestSignals() : Node{.kind = Node::Kind::Record};
}

void ZelmContextSDK::SaveSignals(Node signals) {
    const std::lock_guard lock(_signalsLock);
    _latestSignals = std::move(signals);
}

Node ZelmContextSDK::LatestSignals() const {
    const std::lock_guard lock(_signalsLock);
    return _latestSignals;
}

}
