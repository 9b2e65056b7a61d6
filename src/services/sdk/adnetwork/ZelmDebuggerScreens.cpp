/*
 * Fills two debugger screens with the state of the ad network and of the context library. The
 * labels are read once, when a screen is set up, while switches and buttons act when they are
 * used. A switch goes through ZelmPreferences, from which the start of the ad network reads it
 * again.
 */
#include "services/sdk/adnetwork/ZelmDebuggerScreens.h"
#include "platform/Device.h"
#include "services/sdk/adnetwork/ZelmSdk.h"

namespace Ostrel::Zelm {

static const char* YesOrNo(bool isSo) { return isSo ? "Yes" : "No"; }

// Stores the choice and applies it at once. Without the store it would be gone at the next start;
// without the call it would wait for it.
static void AddSwitch(Screen& screen, const char* label, const char* key, void (*apply)(bool)) {
    screen.Toggle(label, ZelmPreferences::GetBool(key), [=](bool isOn) {
        ZelmPreferences::SetBool(key, isOn);
        apply(isOn);
    });
}

void ZelmDebuggerScreen::SetupScreen(Screen& screen) {
    screen.Label("Status");
    screen.Label("Zelm Initialized", YesOrNo(ZelmSdk::IsSdkInitialized()));
    screen.Label("Debug Settings");
    AddSwitch(screen, "Enable Test Ads", ZelmPreferences::TestAds, ZelmSdk::SetTestAdsEnabled);
    AddSwitch(screen, "Enable Debug Mode", ZelmPreferences::DebugMode, ZelmSdk::SetDebugModeEnabled);
    screen.Button("Copy SDK Info", [] {
        // If the plugin gives no text, what was copied before stays.
        if (const auto snapshot = ZelmSdk::LogSdkStateSnapshot()) Device::Copy(*snapshot);
    });
}

void ZelmContextSDKDebuggerScreen::SetupScreen(Screen& screen) {
    const ZelmContextSDK& context = ZelmContextSDK::Instance();
    const ZelmContextSDKConfiguration& configuration = context.LoadedContextSDKConfiguration;
    screen.Label("Status");
    screen.Label("Initialized", YesOrNo(context.platformSdk->IsSdkInitialized()));
    // What the library says of its key. The row of the same name below tells whether the
    // configuration holds one; neither shows the key.
    screen.Label("License Key", YesOrNo(context.platformSdk->HasLicenseKey()));
    screen.Label("OstrelDial Settings");
    screen.Label("Enabled", YesOrNo(configuration.enabled));
    screen.Label("Delay", Text(configuration.delay, " ms"));
    screen.Label("License Key", YesOrNo(!configuration.licenseKey.empty()));
    screen.Label("Infos");
    screen.Label("SDK Version", context.platformSdk->SDKVersion());
    screen.Label("Golden Signals", ToJson(context.LatestSignals()));
    // Reads the signals again when pressed, so the copy can be newer than the label above.
    screen.Button("Copy Golden Signals",
                  [] { Device::Copy(ToJson(ZelmContextSDK::Instance().LatestSignals(), JsonForm::Indented)); });
}

}
