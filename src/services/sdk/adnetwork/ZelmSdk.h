#pragma once
#include "base/Dictionary.h"
#include "services/sdk/adnetwork/ZelmContextSDK.h"

namespace Ostrel::Zelm {

enum class ZelmSdkInitializationMode { WithMediation, Standalone };

// Two switches for testers, which hold from one start to the next.
struct ZelmPreferences {
    static constexpr const char *TestAds = "zelm_test_ads_enabled", *DebugMode = "zelm_debug_mode_enabled";
    static bool GetBool(std::string_view key, bool otherwise = false);
    static void SetBool(std::string_view key, bool value);
};

// The game's half of the publisher's ad network; the other half is an Android plugin. Where that is missing, nothing
// has any effect and all answers are no. Only the publisher's services and the debugger call it, on the main thread.
// What the network has to say comes through ZelmSdkCallbacks.
struct ZelmSdk {
    static constexpr const char* PluginVersion = "2.0.3";

    // With mediation somebody else brings the plugin up, and hears it.
    static void Initialize(ZelmSdkInitializationMode mode, bool consent,
                           const Dictionary<std::string, std::string>& extraParameters = {},
                           const ZelmContextSDKConfiguration& contextSDKConfiguration = {});
    static bool IsSdkInitialized();

    static void SetSdkParameter(const std::string& key, const std::string& value);
    static void SetPublisherSignal(const std::string& key, const std::string& value);
    static void SetPublisherSignals(const std::string& json);
    static void SetTestAdsEnabled(bool enabled);
    static void SetDebugModeEnabled(bool enabled);
    static std::optional<std::string> LogSdkStateSnapshot();  // the plugin's
    static std::string LogSdkDebugInfo();                     // the signals that were sent last

    static void LoadInterstitial();
    static bool IsInterstitialReady();
    static void ShowInterstitial();
    static void LoadRewardedAd();
    static bool IsRewardedAdReady();
    static void ShowRewardedAd();
};

}
