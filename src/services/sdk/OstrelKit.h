#pragma once
#include "toolkit/studio/StudioHelper.h"

// The publisher's services. These are a stand-in of our own: always there, also offline. Remote values come from
// content/services/RemoteValues.json if there is one: {"DoubleSpeed": {"DoubleSpeed": true}}. A short screen takes
// the place of every ad, and what analytics would learn goes to analytics.jsonl in the data folder and nowhere else.
struct OstrelKit {
    using Answer = std::function<void(bool isSuccess)>;  // called once

    static void Initialise();
    static bool IsInitialised();
    template <auto Operation, class Target>
    static void SubscribeOnInitFinishedEvent(Target* target) {  // at once when it has initialised already
        if (IsInitialised()) (target->*Operation)();
        else OnInitFinished().Add<Operation>(target);
    }
    template <auto Operation, class Target> static void UnSubscribeOnInitFinishedEvent(Target* target) {
        OnInitFinished().Remove<Operation>(target);
    }

    static std::string RemoteValue(RemoteConfigType key);  // JSON; empty when there is none
    static std::string ServerTime();                       // as its time service answers, by the device's clock

    // How the next ads go.
    struct AdSupply {
        bool isReady = true, isCompleted = true;
    };
    static AdSupply& Ads();
    static bool IsRewardedVideoAvailable() { return InterstitialCanBeShown(); }
    template <auto Operation, class Target>
    static void SubscribeOnRewardedVideoLoaded(
        Target* target) {  // hears at once whether there is one, then each change
        NoticeAds();
        OnRewardedVideoLoaded().Add<Operation>(target);
        (target->*Operation)(IsRewardedVideoAvailable());
    }
    static void NoticeAds();               // once a frame
    static bool InterstitialCanBeShown();  // there is one, and no other is being shown
    static void ShowRewardedVideo(const Answer& onComplete, const std::string& rewardedType);
    static void ShowInterstitial(const Answer& onComplete, const std::string& interstitialType);
    static void ShowBanner();
    static void HideBanner();
    static void OnRewardedVideoButtonShown(const std::string& rewardedType);

    static void TrackCustomEventWithContext(std::string_view eventName, const Node& properties = {});
    static void AddQuibSessionContextParameter(const std::string& key, int value);  // goes with every later event
    static void OnGameStarted(const std::string& levelNumber, Node properties);
    static void OnGameFinished(bool levelComplete, float score, const std::string& levelNumber, Node properties);
    static void OnItemTransaction(const Transaction::TransactionInfo& transaction);
    static void OnGamePauseButtonClicked(bool pauseStatus);
    static void OnGameInteractable() { TrackCustomEventWithContext("game_interactable"); }
    static inline Event<std::string_view, const Node&> OnEventTracked;

    static void TryToShowAppRater();  // once on a device
    static void ShowGDPRSettings();

private:
    static Event<>& OnInitFinished();
    static Event<bool>& OnRewardedVideoLoaded();
};
