#pragma once
#include "base/Date.h"
#include "core/Singletons.h"

// What the publisher's services know of this install and tell their own plugins, all on the main thread.
class OstrelAnalytics : public Singleton<OstrelAnalytics> {
public:
    static constexpr const char* Version = "1.0.0";

    // One step in the life of an ad. Each event fills what it knows.
    struct Ad {
        bool isRewarded = false;
        std::string impressionId;
        std::optional<std::string> network, creative;
        std::optional<double> revenue;    // or, once loaded, its price by the thousand
        std::optional<bool> hasRewarded;  // when it closes, like the next
        int milliseconds = 0;
    };
    struct Attribution {
        static void Describe(Description& attribution);
        std::optional<std::string> Network, Campaign, CostType;
        std::optional<double> CostAmount;
        std::optional<std::string> CostCurrency;
    };
    struct Incident {
        std::string reportReasons, userDefinedApplication, creativeId, adFormat;
    };
    // Kept on the device.
    struct Storage {
        static void Describe(Description& storage);
        Date firstLaunch;
        std::string userId;
        int launchCount = 0, gameCount = 0, interstitialCount = 0, rewardedCount = 0;
    };

    void BeginSession();
    void Save() const;

    Storage storage;
    std::string sessionId, attributionUserId;
    Event<bool, int> OnGameFinished;  // won, milliseconds
    Event<const Ad&> OnLoadRequest, OnLoaded, OnShown, OnShowFailed, OnImpression, OnClicked, OnClosed, OnAdReview;
    Event<int, int> OnPerformanceMetrics;  // bad and terrible frames
    Event<const Attribution&> OnAttributionChanged;
    Event<const Incident&> OnAdIncident;
};
