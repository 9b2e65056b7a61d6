#include "services/sdk/SdkBridge.h"

void RegisterSdk() {
    Content::Register<VntSdk::OstrelKitBehaviour>();
    Content::Register<VntSdk::AdsSystem>();
    Content::Register<VntSdk::AnalyticsManager>();
}
