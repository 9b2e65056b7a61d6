#include "services/remote/RemoteConfigManager.h"
#include "services/sdk/OstrelKit.h"
#include "toolkit/studio/StudioHelper.h"
#include "tween/Tween.h"

void RemoteSystemManager::OnStart() {
    OstrelKit::SubscribeOnInitFinishedEvent<&RemoteSystemManager::GetDialValuesAfterKitInit>(this);
}

void RemoteSystemManager::GetDialValuesAfterKitInit() {
    Dictionary<RemoteConfigType, std::string> values;
    for (int key = 0; key <= static_cast<int>(RemoteConfigType::AdsInterstitial); ++key)
        values[RemoteConfigType(key)] = OstrelKit::RemoteValue(RemoteConfigType(key));
    StudioHelper::OnRemoteDataFetchComplete.Raise(values);
}

void RemoteConfigManager::OnWake() {
    StudioHelper::OnRemoteDataFetchComplete.Add<&RemoteConfigManager::OnRemoteDataFetchComplete>(this);
}

void RemoteConfigManager::OnRemoteDataFetchComplete(const Dictionary<RemoteConfigType, std::string>&) {
    After(1, [] { OnRemoteSetupCompleteEvent.Raise(); });
}
