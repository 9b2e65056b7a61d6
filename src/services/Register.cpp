#include "services/Register.h"
#include "assets/Content.h"
#include "core/TimeFetcher.h"
#include "services/EconomyTrackingManager.h"
#include "services/sdk/OstrelKit.h"

// Each in its folder's Register.cpp.
void RegisterDebug();
void RegisterSdk();
void RegisterServiceUi();
void RegisterTexts();
void RegisterRemote();

void RegisterServices() {
    Content::Register<EconomyTrackingManager>();
    RegisterDebug();
    RegisterSdk();
    RegisterServiceUi();
    RegisterRemote();
    RegisterTexts();
    TimeFetcher::StandIn = OstrelKit::ServerTime;
}
