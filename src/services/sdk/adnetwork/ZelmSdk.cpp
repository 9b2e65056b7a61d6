/*
 * Passes the game's calls to the ad network's Java plugin as static calls by name. ZelmSdkAndroid
 * finds the plugin's class once; without it commands do nothing and questions are answered with
 * no. ZelmSdk::Initialize sends the publisher signals and the parameters before it starts the
 * plugin. Events come back through a listener, which passes them to ZelmSdkCallbacks.
 */
#include "services/sdk/adnetwork/ZelmSdk.h"
#include "core/Singletons.h"
#include "platform/JavaClass.h"
#include "services/sdk/adnetwork/ZelmLogger.h"
#include "services/sdk/adnetwork/ZelmPublisherSignals.h"
#include "services/sdk/adnetwork/ZelmSdkCallbacks.h"
#include "store/Preferences.h"

namespace Ostrel::Zelm {

namespace {
class ZelmSdkAndroid : public Singleton<ZelmSdkAndroid> {
public:
    ZelmSdkAndroid() {
        try {
            _pluginClass = JavaClass::find("io.zelm.vesperplugin.publisher.ZelmVesperPlugin");
        } catch (const std::exception& error) {
            // The class pointer stays null after this, and Call tests for that, so the game runs
            // on without the ad network.
            ZelmLogger::LogError(error.what());
        }
    }

    // Gives an empty value if there is no plugin, so callers must look at the type of the answer
    // before they use it.
    static JavaClass::Value Call(std::string_view method, const std::vector<JavaClass::Value>& arguments = {}) {
        JavaClass* plugin = Instance()._pluginClass.get();
        return plugin ? plugin->CallStatic(method, arguments) : JavaClass::Value();
    }
    static bool Ask(std::string_view method) {
        const JavaClass::Value answer = Call(method);
        // An answer that is not a bool counts as no.
        return std::holds_alternative<bool>(answer) && std::get<bool>(answer);
    }

    // Once; a failure is not tried again.
    void Initialize(ZelmSdkInitializationMode mode) {
        if (std::exchange(_isInitialized, true)) return;
        try {
            // The testers' switches are applied before the plugin starts, and in either case of
            // the test for the mode below.
            ZelmSdk::SetTestAdsEnabled(ZelmPreferences::GetBool(ZelmPreferences::TestAds));
            ZelmSdk::SetDebugModeEnabled(ZelmPreferences::GetBool(ZelmPreferences::DebugMode));
            // In another mode the plugin is not started from here and gets no listener.
            if (mode != ZelmSdkInitializationMode::Standalone) return;
            // Made ready before the listener is handed over, as events may come from then on.
            ZelmEventExecutor::InitializeIfNeeded();
            Call("initialize", {JavaClass::Listener(HandleEventBackgroundCallback)});
        } catch (const std::exception& error) {
            ZelmLogger::LogError(Text("ZelmSdkInitializer initialization failed: ", error.what()));
        }
    }

private:
    // No error may reach the plugin.
    static void HandleEventBackgroundCallback(const std::string& propsStr) {
        try {
            ZelmSdkCallbacks::ForwardEvent(propsStr);
        } catch (const std::exception& error) {
            ZelmLogger::LogError(Text("Publisher callback execution failed: ", error.what()));
        }
    }

    std::shared_ptr<JavaClass> _pluginClass;
    bool _isInitialized = false;
};
}

// Kept as a number: 1 is yes and whatever else is stored is no. The fallback becomes 1 or 0 on its
// way in.
bool ZelmPreferences::GetBool(std::string_view key, bool otherwise) { return Preferences::GetInt(key, otherwise) == 1; }
void ZelmPreferences::SetBool(std::string_view key, bool value) { Preferences::SetInt(key, value); }

void ZelmSdk::Initialize(ZelmSdkInitializationMode mode, bool consent,
                         const Dictionary<std::string, std::string>& extraParameters,
                         const ZelmContextSDKConfiguration& contextSDKConfiguration) {
    // Comes first, so that the plugin has the publisher signals before it is started below.
    ZelmPublisherSignals::Instance().Initialize(consent, contextSDKConfiguration);
    SetSdkParameter("enable_self_attribution_tracking", "true");
    for (const auto& [key, value] : extraParameters) SetSdkParameter(key, value);
    // Set after the extra parameters, so that the last value given under this name follows from
    // the consent, even if they hold one too.
    SetSdkParameter("tcf_mode", consent ? "1" : "2");
    ZelmSdkAndroid::Instance().Initialize(mode);
}

void ZelmSdk::SetSdkParameter(const std::string& key, const std::string& value) {
    ZelmSdkAndroid::Call("setSdkParameter", {key, value});
}

void ZelmSdk::SetPublisherSignal(const std::string& key, const std::string& value) {
    ZelmSdkAndroid::Call("setPublisherSignal", {key, value});
}

void ZelmSdk::SetDebugModeEnabled(bool enabled) {
    ZelmSdkAndroid::Call("setVerboseLogging", {enabled});
    // Goes with switching on; switching off sends no such parameter.
    if (enabled) SetSdkParameter("diagnostic_sampling_percentage", "100");
}

std::optional<std::string> ZelmSdk::LogSdkStateSnapshot() {
    const JavaClass::Value answer = ZelmSdkAndroid::Call("logSdkDebugInfo");
    // An answer of another type gives nullopt, which the debugger screen takes as nothing to copy.
    if (const auto* text = std::get_if<std::string>(&answer)) return *text;
    return std::nullopt;
}

// Returns the JSON that was last collected and logs nothing itself. It is empty until the first
// collection succeeds.
std::string ZelmSdk::LogSdkDebugInfo() { return ZelmPublisherSignals::Instance().GetLastCollectedSignals(); }
bool ZelmSdk::IsSdkInitialized() { return ZelmSdkAndroid::Ask("isInitialized"); }
void ZelmSdk::SetPublisherSignals(const std::string& json) { ZelmSdkAndroid::Call("setPublisherSignals", {json}); }
void ZelmSdk::SetTestAdsEnabled(bool enabled) { ZelmSdkAndroid::Call("setTestMode", {enabled}); }
// Loading and showing return nothing here. Whether an ad is there is asked with the matching Ready
// call, which says no without the plugin.
void ZelmSdk::LoadInterstitial() { ZelmSdkAndroid::Call("loadInterstitial"); }
bool ZelmSdk::IsInterstitialReady() { return ZelmSdkAndroid::Ask("isInterstitialReady"); }
void ZelmSdk::ShowInterstitial() { ZelmSdkAndroid::Call("showInterstitial"); }
void ZelmSdk::LoadRewardedAd() { ZelmSdkAndroid::Call("loadRewardedAd"); }
bool ZelmSdk::IsRewardedAdReady() { return ZelmSdkAndroid::Ask("isRewardedAdReady"); }
void ZelmSdk::ShowRewardedAd() { ZelmSdkAndroid::Call("showRewardedAd"); }

}
