#pragma once
#include "toolkit/studio/StudioHelper.h"

namespace VntSdk {

// The publisher's own object: its services initialise when it is switched on.
class OstrelKitBehaviour : public Component {
    void OnStart() override;
    void OnFrame() override;
};

// Answers the game's requests for ads. Before the publisher's services are up, each fails at once.
class AdsSystem : public Component {
public:
    static void Describe(Description& ads);
    bool IsRewardLoaded() const { return _isRewardLoaded; }  // as the publisher has told it last
    void ShowReward() { StudioHelper::ShowAds(AdType::REWARDED, {}, ""); }
    void ShowInterstitial() { StudioHelper::ShowAds(AdType::INTERSTITIAL, {}, ""); }
    void ShowBanner() { ControlBanner(true); }
    void HideBanner() { ControlBanner(false); }

private:
    void OnStart() override;
    void OnOstrelInit();
    void OnRewardedVideoLoaded(bool isLoaded) { _isRewardLoaded = isLoaded; }
    void OnRequestAd(AdType adType, const std::string& placement, const std::function<void(bool isSuccess)>& done);
    void ControlBanner(bool isShow);
    void RewardedVideoButtonShown(const std::string& placement);

    bool _isBannerEnable = false;
    bool _isRewardLoaded = false;
};

// Passes on what analytics shall learn of, and the wishes for the publisher's screens, from the moment its services
// are up. What comes earlier is lost.
class AnalyticsManager : public Component {
public:
    static void Describe(Description& analytics);
    // For trying the way to the publisher out.
    void LevelStart() { StudioHelper::LevelStart({.level = "1"}); }
    void CustomEvent() { StudioHelper::DesignEvent("testEvent", std::string()); }
    static std::string ToUnderscoreCase(std::string_view name);  // "LevelStart" is "level_start"

private:
    void OnStart() override;
    void OnOstrelInit();
    void ProgressionEvent(LevelProgressionType type, const SDKLevelInfo& info);
    void LogEvent(const std::string& eventName, const Node& data);
    void DesignLogEvent(const std::string& eventName, const DesignDimensions& dimensions);
    void OnItemTransaction(const Transaction::TransactionInfo& info);
    void GamePauseButtonClicked(bool pauseStatus);
    void LoadingTimeTrack();
    void Review();
    void ClickYourData();
};

}
