#include "services/Register.h"
#include "assets/Content.h"
#include "core/TimeFetcher.h"
#include "services/sdk/OstrelKit.h"
#include "services/texts/TextTable.h"

// Each in its folder's Register.cpp.
void RegisterSdk();
void RegisterRemote();

void RegisterServices() {
    RegisterSdk();
    RegisterRemote();
    TextTable::Open();
    TimeFetcher::StandIn = OstrelKit::ServerTime;
}
