#include "services/sdk/OstrelAnalytics.h"
#include "platform/Device.h"
#include "store/Preferences.h"

constexpr const char* PublisherStorageKey = "publisher.storage";

void OstrelAnalytics::Attribution::Describe(Description& attribution) {
    attribution.Fields<&Attribution::Network, &Attribution::Campaign, &Attribution::CostType, &Attribution::CostAmount,
                       &Attribution::CostCurrency>();
}

void OstrelAnalytics::Storage::Describe(Description& storage) {
    storage.Fields<&Storage::firstLaunch, &Storage::userId, &Storage::launchCount, &Storage::gameCount,
                   &Storage::interstitialCount, &Storage::rewardedCount>();
}

void OstrelAnalytics::BeginSession() {
    if (!Preferences::Has(PublisherStorageKey) ||
        !ReadJson(storage, Preferences::GetText(PublisherStorageKey), PublisherStorageKey))
        storage = {.firstLaunch = Date::FromUnix(Time::Utc()), .userId = Device::NewId()};
    sessionId = Device::NewId();
    ++storage.launchCount;
    Save();
}

void OstrelAnalytics::Save() const { Preferences::SetText(PublisherStorageKey, WriteJson(storage)); }
