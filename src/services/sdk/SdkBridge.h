#pragma once
#include "toolkit/studio/StudioHelper.h"

namespace VntSdk {

// The publisher's own object: its services initialise when it is switched on.
class OstrelKitBehaviour : public Component {
    void OnStart() override;
};

// Answers the game's requests for ads. Before the publisher's services are up, each fails at once.
class AdsSystem : public Component {
    void OnStart() override;
    void OnRequestAd(AdType adType, const std::string& placement,
                     const std::function<void(bool isSuccess)>& endCallback);
};

// Passes on what analytics shall learn of, from the moment the publisher's services are up.
class AnalyticsManager : public Component {
    void OnStart() override;
    void OnOstrelInit();
    void OnProgressionEvent(LevelProgressionType type, const SDKLevelInfo& info);
    void OnLogEvent(const std::string& eventName, const Node& data);
    void OnDesignLogEvent(const std::string& eventName, const DesignDimensions& dimensions);
    void OnLoadingTimeTrack();
};

}
