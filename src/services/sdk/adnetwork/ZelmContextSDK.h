#pragma once
#include "core/Singletons.h"
#include <mutex>

namespace Ostrel::Zelm {

struct ZelmContextSDKConfiguration {
    bool enabled = true;
    std::string licenseKey;  // a setting of whoever has one; never logged or shown
    unsigned delay = 150;    // milliseconds
};

// What a vendor's library says about the moment in which the player is. This platform has none, so it says nothing.
class IZelmContextSDK {
public:
    virtual ~IZelmContextSDK() = default;
    virtual void Initialize(const std::string& /*licenseKey*/, unsigned /*delay*/) {}
    // May answer on any thread.
    virtual void GetSignals(std::string_view /*trigger*/, std::string_view /*adId*/, std::function<void(Node)>) {}
    virtual Node GetLatestSignals() const { return {.kind = Node::Kind::Record}; }
    virtual bool IsSdkInitialized() const { return false; }
    virtual bool HasLicenseKey() const { return false; }
    virtual std::string SDKVersion() const { return {}; }
};

// Asks that library at each step of an ad, and keeps its last answer.
class ZelmContextSDK : public Singleton<ZelmContextSDK> {
public:
    void Initialize(const ZelmContextSDKConfiguration& config);
    void RefreshSignal(std::string_view trigger, std::string_view id);
    void RefreshBeforeBid() { RefreshSignal("before_bid_request", "unknown"); }
    Node GetLatestSignals() const;  // as the library has them now
    void SaveSignals(Node signals);
    Node LatestSignals() const;  // that were saved

    ZelmContextSDKConfiguration LoadedContextSDKConfiguration;

private:
    bool _isInitialized = false;
    mutable std::mutex _signalsLock;
    Node _latestSignals{.kind = Node::Kind::Record};

public:
    // The last member, so that it has stopped answering when the others go.
    std::unique_ptr<IZelmContextSDK> platformSdk = std::make_unique<IZelmContextSDK>();
};

}
