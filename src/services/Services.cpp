#include "services/Services.h"
#include "assets/Content.h"
#include "core/TimeFetcher.h"
#include "services/OstrelKit.h"
#include "services/RemoteConfigManager.h"
#include "services/SdkBridge.h"
#include "services/TextTable.h"

void RegisterServices() {
    Content::Register<RemoteConfigManager, RemoteSystemManager, VntSdk::OstrelKitBehaviour, VntSdk::AdsSystem, VntSdk::AnalyticsManager>();
    TextTable::Open();
    TimeFetcher::StandIn = OstrelKit::ServerTime;
}
