#include "services/sdk/SdkBridge.h"
#include "services/sdk/OstrelKit.h"

namespace VntSdk {

void OstrelKitBehaviour::OnStart() { OstrelKit::Initialise(); }

void AdsSystem::OnStart() { StudioHelper::OnRequestAd.Add<&AdsSystem::OnRequestAd>(this); }

void AdsSystem::OnRequestAd(AdType adType, const std::string& placement,
                            const std::function<void(bool isSuccess)>& endCallback) {
    if (!OstrelKit::IsInitialised()) return endCallback(false);
    if (adType == AdType::REWARDED) OstrelKit::ShowRewardedVideo(endCallback, placement);
    if (adType == AdType::INTERSTITIAL) OstrelKit::ShowInterstitial(endCallback, placement);
}

void AnalyticsManager::OnStart() { OstrelKit::SubscribeOnInitFinishedEvent<&AnalyticsManager::OnOstrelInit>(this); }

void AnalyticsManager::OnOstrelInit() {
    StudioHelper::OnProgressionEvent.Add<&AnalyticsManager::OnProgressionEvent>(this);
    StudioHelper::OnLogEvent.Add<&AnalyticsManager::OnLogEvent>(this);
    StudioHelper::OnAuxLogEvent.Add<&AnalyticsManager::OnLogEvent>(this);
    StudioHelper::OnDesignLogEvent.Add<&AnalyticsManager::OnDesignLogEvent>(this);
    StudioHelper::OnLoadingTimeTrack.Add<&AnalyticsManager::OnLoadingTimeTrack>(this);
}

void AnalyticsManager::OnProgressionEvent(LevelProgressionType type, const SDKLevelInfo& info) {
    OstrelKit::TrackCustomEvent(type == LevelProgressionType::GameStart ? "game_started" : "game_finished",
                                info.eventProperties);
}
void AnalyticsManager::OnLogEvent(const std::string& eventName, const Node& data) {
    OstrelKit::TrackCustomEvent(eventName, data);
}

void AnalyticsManager::OnDesignLogEvent(const std::string& eventName, const DesignDimensions& dimensions) {
    std::string name = eventName;
    for (const std::string* key : {&dimensions.Key1, &dimensions.Key2, &dimensions.Key3, &dimensions.Key4})
        if (!key->empty()) name += ":" + *key;
    OstrelKit::TrackCustomEvent(name);
}
void AnalyticsManager::OnLoadingTimeTrack() { OstrelKit::TrackCustomEvent("game_interactable"); }

}
