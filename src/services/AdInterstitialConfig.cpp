#include "services/AdInterstitialConfig.h"
#include "config/MasterConfig.h"
#include "core/EventDispatcher.h"
#include "core/TimeFetcher.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudStatsData.h"
#include "services/sdk/OstrelKit.h"
#include "store/Preferences.h"

constexpr const char* LastAdInterstitialTimeKey = "LastAdInterstitialTime";
constexpr const char* NoAdKey = "no_ad_state";

void AdInterstitialConfig::Load() {
    AdInterstitialConfig& pacing = Instance();
    if (std::exchange(pacing._loaded, true)) return;
    ParseNumber(Preferences::GetText(LastAdInterstitialTimeKey), pacing.LastAdInterstitialTime);
}

bool AdInterstitialConfig::IsTriggeredBy(AdInterstitialPlacement placement) const {
    switch (placement) {
    case AdInterstitialPlacement::SkillSelectClose: return TriggerOnSkillSelectClose;
    case AdInterstitialPlacement::WaveComplete: return TriggerOnWaveComplete;
    case AdInterstitialPlacement::LevelEndClose: return TriggerOnLevelEndClose;
    }
    return true;
}

bool AdInterstitialConfig::CanShowAdInterstitial(AdInterstitialPlacement placement) {
    const AdInterstitialConfig& pacing = Instance();
    if (IsNoAd() || !AdsInterstitialConfig::Instance().canShowAds || !pacing.IsTriggeredBy(placement)) return false;
    if (NakamaManager::GetData<CloudStatsData>().GetTotalLoginDay() < pacing.LoginDays) return false;
    if (pacing.UnlockChapter == -1 || MasterConfig::CurrentPosition().ChapterIndex < pacing.UnlockChapter) return false;
    // After a clock that was ahead, no ad comes until that moment.
    return OstrelKit::InterstitialCanBeShown() &&
           TimeFetcher::UnixTimeSeconds() - pacing.LastAdInterstitialTime >= pacing.IntervalSeconds;
}

bool AdInterstitialConfig::IsNoAd() { return Preferences::GetInt(NoAdKey) == 1; }

void AdInterstitialConfig::SetNoAd() {
    Preferences::SetInt(NoAdKey, 1);
    EventDispatcher::DispatchEvent(OnNoAdStageChangeEvent{});
}

void AdInterstitialConfig::MarkAdInterstitialShown() {
    Instance().LastAdInterstitialTime = TimeFetcher::UnixTimeSeconds();
    Preferences::SetText(LastAdInterstitialTimeKey, Text(Instance().LastAdInterstitialTime));
}
