#include "save/screens/AccountPopups.h"
#include "save/screens/SignIn.h"
#include "save/screens/sample/ExampleLeaderboard.h"
#include "save/screens/sample/ExampleScreens.h"

static void RegisterBackendSample() {
    Content::Register<CloudItemVisual>();
    Content::Register<CloudSaveAccountDisplay>();
    Content::Register<CloudSaveAccountResolutionPopup>();
    Content::Register<CloudSettingsUI>();
    Content::Register<ConnectedScreen>();
    Content::Register<DebugVisualizer>();
    Content::Register<ExampleMainCanvas>();
    Content::Register<LeaderboardExampleUI>();
    Content::Register<NakamaLeaderboardManager>();
    Content::Register<NotConnectedScreen>();
}

void RegisterAccountScreens() {
    Content::Register<AccountDialogs>();
    Content::Register<CloudAccountResolutionPopup>();
    Content::Register<CloudSaveAccountItem>();
    Content::Register<CloudSaveRestartGamePopup>();
    Content::Register<EmailDialog>();
    Content::Register<GenericPopup>();
    Content::Register<ProgressWatch>();
    Content::Register<SignInButtons>();
    RegisterBackendSample();
}
