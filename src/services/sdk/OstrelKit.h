#pragma once
#include "base/Event.h"
#include "base/Node.h"
#include <functional>

enum class RemoteConfigType;

// The publisher's services. These are a stand-in of our own: always there, also offline. Remote values come from
// content/services/RemoteValues.json if there is one: {"DoubleSpeed": {"ShowDoubleSpeed": true}}. A short screen takes
// the place of every ad, and what analytics would learn goes to the log.
struct OstrelKit {
    static void Initialise();
    static bool IsInitialised() { return _isInitialised; }
    template <auto Operation, class Target>
    static void SubscribeOnInitFinishedEvent(Target* target) {  // at once when it has initialised already
        if (_isInitialised) (target->*Operation)();
        else _onInitFinished.Add<Operation>(target);
    }

    static std::string RemoteValue(RemoteConfigType key);  // JSON; empty when there is none
    static std::string ServerTime();  // as the publisher's time service answers, by the device's clock

    static void ShowRewardedVideo(const std::function<void(bool isSuccess)>& onComplete, const std::string& placement) {
        ShowAd(onComplete, placement);
    }
    static void ShowInterstitial(const std::function<void(bool isSuccess)>& onComplete, const std::string& placement) {
        ShowAd(onComplete, placement);
    }
    static void TrackCustomEvent(std::string_view eventName, const Node& properties = {});

private:
    static void ShowAd(const std::function<void(bool isSuccess)>& onComplete, const std::string& placement);
    static inline bool _isInitialised = false;
    static inline Event<> _onInitFinished;
};
