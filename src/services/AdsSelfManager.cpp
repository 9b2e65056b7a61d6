#include "services/AdsSelfManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "services/AdInterstitialConfig.h"
#include "services/sdk/OstrelKit.h"

void AdsSelfManager::ShowAds(AdType adType, const Callback<bool>& successAction, const std::string& adsPlacement) {
    if (_isAdBreak) return successAction(false);
    if (adType != AdType::INTERSTITIAL || OnAdBreakEvent.Count() == 0)
        return Request(adType, successAction, adsPlacement);
    _isAdBreak = true;
    const auto afterBreak = [=, this] {
        if (std::exchange(_isAdBreak, false)) Request(adType, successAction, adsPlacement);
    };
    OnAdBreakEvent.Raise({this, afterBreak});
}

void AdsSelfManager::Request(AdType adType, const Callback<bool>& successAction, const std::string& adsPlacement) {
    if (adType == AdType::REWARDED && !OstrelKit::IsRewardedVideoAvailable()) {
        OnNotReadyEvent.Raise();
        return successAction(false);
    }
    const auto onComplete = [=](bool isSuccess) {
        successAction(isSuccess);
        if (isSuccess) Count(adType);
    };
    StudioHelper::ShowAds(adType, {this, onComplete}, adsPlacement);
}

void AdsSelfManager::Count(AdType adType) {
    const bool isInterstitial = adType == AdType::INTERSTITIAL;
    if (isInterstitial) AdInterstitialConfig::MarkAdInterstitialShown();
    if (!NakamaManager::Instance()) return;
    const StatEnum counter = isInterstitial ? StatEnum::AdWatchInterstitialCount : StatEnum::AdWatchCount;
    NakamaManager::GetData<CloudStatsData>().AddStatInt(counter, 1, true);
}
