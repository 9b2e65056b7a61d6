#include "services/Register.h"
#include "assets/Content.h"
#include "core/TimeFetcher.h"
#include "services/sdk/OstrelKit.h"

// Each in its folder's Register.cpp.
void RegisterSdk();
void RegisterServiceUi();
void RegisterTexts();
void RegisterRemote();

void RegisterServices() {
    RegisterSdk();
    RegisterServiceUi();
    RegisterRemote();
    RegisterTexts();
    TimeFetcher::StandIn = OstrelKit::ServerTime;
}
