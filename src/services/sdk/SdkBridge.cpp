#include "services/sdk/SdkBridge.h"
#include "services/sdk/OstrelKit.h"

namespace VntSdk {

void OstrelKitBehaviour::OnStart() { OstrelKit::Initialise(); }
void OstrelKitBehaviour::OnFrame() { OstrelKit::NoticeAds(); }

void AdsSystem::Describe(Description& ads) {
    ads.Fields<&AdsSystem::_isBannerEnable>();
    ads.Operations<&AdsSystem::ShowReward, &AdsSystem::ShowInterstitial, &AdsSystem::ShowBanner,
                   &AdsSystem::HideBanner>();
}

void AdsSystem::OnStart() {
    StudioHelper::OnRequestAd.Add<&AdsSystem::OnRequestAd>(this);
    StudioHelper::OnControlBanner.Add<&AdsSystem::ControlBanner>(this);
    StudioHelper::OnRewardedVideoButtonShown.Add<&AdsSystem::RewardedVideoButtonShown>(this);
    OstrelKit::SubscribeOnInitFinishedEvent<&AdsSystem::OnOstrelInit>(this);
}

void AdsSystem::OnOstrelInit() { OstrelKit::SubscribeOnRewardedVideoLoaded<&AdsSystem::OnRewardedVideoLoaded>(this); }

void AdsSystem::OnRequestAd(AdType adType, const std::string& placement,
                            const std::function<void(bool isSuccess)>& done) {
    if (!OstrelKit::IsInitialised()) return done(false);
    if (adType == AdType::INTERSTITIAL) return OstrelKit::ShowInterstitial(done, placement);
    if (adType == AdType::BANNER) return OstrelKit::ShowBanner();
    if (adType != AdType::REWARDED) return done(false);
    _isRewardLoaded = false;  // there is none, or it is used up now
    if (!OstrelKit::IsRewardedVideoAvailable()) return done(false);
    const auto onComplete = [done](bool isSuccess) {
        OstrelKit::AddQuibSessionContextParameter("rv_shown", 1);
        done(isSuccess);
    };
    OstrelKit::ShowRewardedVideo(onComplete, placement);
}

void AdsSystem::ControlBanner(bool isShow) {
    if (!_isBannerEnable) return;
    if (isShow) StudioHelper::ShowAds(AdType::BANNER, {}, "");
    else OstrelKit::HideBanner();
}

void AdsSystem::RewardedVideoButtonShown(const std::string& placement) {
    if (OstrelKit::IsInitialised()) OstrelKit::OnRewardedVideoButtonShown(placement);
}

void AnalyticsManager::Describe(Description& analytics) {
    analytics.Operations<&AnalyticsManager::LevelStart, &AnalyticsManager::CustomEvent>();
}

void AnalyticsManager::OnStart() { OstrelKit::SubscribeOnInitFinishedEvent<&AnalyticsManager::OnOstrelInit>(this); }

void AnalyticsManager::OnOstrelInit() {
    StudioHelper::OnProgressionEvent.Add<&AnalyticsManager::ProgressionEvent>(this);
    StudioHelper::OnLogEvent.Add<&AnalyticsManager::LogEvent>(this);
    StudioHelper::OnLoadingTimeTrack.Add<&AnalyticsManager::LoadingTimeTrack>(this);
    StudioHelper::OnAuxLogEvent.Add<&AnalyticsManager::LogEvent>(this);
    StudioHelper::OnReview.Add<&AnalyticsManager::Review>(this);
    StudioHelper::OnClickYourData.Add<&AnalyticsManager::ClickYourData>(this);
    StudioHelper::OnGamePauseButtonClicked.Add<&AnalyticsManager::GamePauseButtonClicked>(this);
    StudioHelper::OnItemTransaction.Add<&AnalyticsManager::OnItemTransaction>(this);
    StudioHelper::OnDesignLogEvent.Add<&AnalyticsManager::DesignLogEvent>(this);
}

void AnalyticsManager::ProgressionEvent(LevelProgressionType type, const SDKLevelInfo& info) {
    Log::Info(ToNode(type).text, "<-level->", info.level);
    if (type == LevelProgressionType::GameStart) OstrelKit::OnGameStarted(info.level, info.eventProperties);
    else OstrelKit::OnGameFinished(info.isComplete, info.score, info.level, info.eventProperties);
}

void AnalyticsManager::LogEvent(const std::string& eventName, const Node& data) {
    OstrelKit::TrackCustomEventWithContext(eventName, data);
}

void AnalyticsManager::DesignLogEvent(const std::string& eventName, const DesignDimensions& dimensions) {
    std::string name = eventName;
    for (const std::string* key : {&dimensions.Key1, &dimensions.Key2, &dimensions.Key3, &dimensions.Key4})
        if (!key->empty()) Append(name, Text(name.empty() ? "" : ":", *key));
    OstrelKit::TrackCustomEventWithContext(name);
}

void AnalyticsManager::OnItemTransaction(const Transaction::TransactionInfo& info) {
    OstrelKit::OnItemTransaction(info);
}
void AnalyticsManager::GamePauseButtonClicked(bool pauseStatus) { OstrelKit::OnGamePauseButtonClicked(pauseStatus); }
void AnalyticsManager::LoadingTimeTrack() { OstrelKit::OnGameInteractable(); }
void AnalyticsManager::Review() { OstrelKit::TryToShowAppRater(); }
void AnalyticsManager::ClickYourData() { OstrelKit::ShowGDPRSettings(); }

std::string AnalyticsManager::ToUnderscoreCase(std::string_view name) {
    const auto at = [name](size_t place) { return place < name.size() ? static_cast<unsigned char>(name[place]) : 0; };
    std::string words;
    for (size_t i = 0; i < name.size(); ++i) {
        const bool beginsWord = std::islower(at(i - 1)) || (std::isalpha(at(i - 1)) && std::islower(at(i + 1)));
        if (std::isupper(at(i)) && beginsWord) words += '_';
        words += name[i];
    }
    return LowerCase(words);
}

}
