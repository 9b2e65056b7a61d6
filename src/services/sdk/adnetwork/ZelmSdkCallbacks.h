#pragma once
#include "base/Dictionary.h"
#include "scene/SceneObject.h"
#include <mutex>

namespace Ostrel::Zelm {

struct ZelmAdInfo {
    std::string ToString() const;
    std::string Name, Id, AdFormat;
    double Revenue = 0;
    std::string CreativeId;
};

struct ZelmErrorInfo {
    std::string ToString() const;
    int Code = -1;
    std::string Message;
};

// An event that one thread raises while another adds and removes handlers, which are known by their names.
template <class... Args>
class ZelmEvent {
public:
    using Handlers = Dictionary<std::string, std::function<void(const Args&...)>>;

    void Add(const std::string& name, std::function<void(const Args&...)> handler) {
        const std::lock_guard lock(_mutex);
        _handlers[name] = std::move(handler);
    }
    void Remove(const std::string& name) {
        const std::lock_guard lock(_mutex);
        _handlers.Remove(name);
    }
    Handlers Snapshot() const {
        const std::lock_guard lock(_mutex);
        return _handlers;
    }

private:
    mutable std::mutex _mutex;
    Handlers _handlers;
};

// What the ad network reports. Handlers run on the main thread in the next frame, those that were there when the report
// came; only those of an impression run at once, on the plugin's thread.
struct ZelmSdkCallbacks {
    template <class... Hidden> struct Ads {
        ZelmEvent<ZelmAdInfo> OnAdLoaded, OnAdDisplayed, OnAdClicked, OnAdImpression;
        ZelmEvent<ZelmErrorInfo> OnAdLoadFailed;
        ZelmEvent<Hidden..., ZelmAdInfo> OnAdHidden;
    };

    static void ForwardEvent(const std::string& eventPropsStr);  // throws for what is no JSON

    static inline ZelmEvent<bool> OnSdkInitialized;
    static inline Ads<> Interstitial;
    static inline Ads<bool> Rewarded;  // when it hides: whether the reward is due
};

// Runs on the main thread, once a frame and in their order, what other threads have queued.
class ZelmEventExecutor : public Component {
public:
    static void InitializeIfNeeded();
    static void ExecuteOnMainThread(std::function<void()> callback);

private:
    void OnFrame() override;
    void OnDisable() override { _instance = nullptr; }
    static inline Ref<ZelmEventExecutor> _instance;
};

}
