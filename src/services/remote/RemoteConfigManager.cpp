#include "services/remote/RemoteConfigManager.h"
#include "services/remote/RemoteRecords.h"
#include "services/sdk/OstrelKit.h"
#include "toolkit/studio/StudioHelper.h"

void RemoteSystemManager::OnStart() {
    OstrelKit::SubscribeOnInitFinishedEvent<&RemoteSystemManager::GetDialValuesAfterKitInit>(this);
}

void RemoteSystemManager::GetDialValuesAfterKitInit() {
    Log::Info("<color=green>========Load Remote========== </color>");
    Dictionary<RemoteConfigType, std::string> values;
    for (const RemoteRecord& record : RemoteRecords()) values[record.key] = OstrelKit::RemoteValue(record.key);
    values[RemoteConfigType::ReviveNewJourney] =
        OstrelKit::RemoteValue(RemoteConfigType::ReviveNewJourney);  // tunes nothing
    if (const std::string& ads = values[RemoteConfigType::AdsInterstitial]; !ads.empty())
        Log::Info("[RemoteSystemManager] GetDialValuesAfterKitInit: RemoteAdsInterstitial fetched. canShowAds: ", ads);
    Log::Info("<color=green>Remote Data Loaded</color>");
    StudioHelper::OnRemoteDataFetchComplete.Raise(values);
}

void RemoteConfigManager::OnWake() {
    StudioHelper::OnRemoteDataFetchComplete.Add<&RemoteConfigManager::OnRemoteDataFetchComplete>(this);
}

void RemoteConfigManager::OnRemoteDataFetchComplete(const Dictionary<RemoteConfigType, std::string>& values) {
    if (std::exchange(_hasValues, true)) return;
    for (const RemoteRecord& record : RemoteRecords())
        if (const std::string* json = values.Find(record.key); json && !json->empty()) Apply(record.key, *json);
    Log::Info("fetched all remote data");
    After(1, [] { OnRemoteSetupCompleteEvent.Raise(); });
}

bool RemoteConfigManager::Apply(RemoteConfigType key, std::string_view json) {
    const std::string name = ToNode(key).text;
    try {
        const Node text = [&] {
            Mistakes mistakes;
            Node parsed = ParseJson(json, name);
            if (!mistakes.all.empty()) throw std::runtime_error(mistakes.all[0]);
            return parsed;
        }();
        for (const RemoteRecord& record : RemoteRecords())
            if (record.key == key && text.kind != Node::Kind::Nothing) record.OnReceiveResponse(text);
        return true;
    } catch (const std::exception& error) {
        Log::Error("the remote value ", name, " is left out: ", error.what());
        return false;
    }
}
