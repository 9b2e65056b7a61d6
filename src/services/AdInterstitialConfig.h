#pragma once
#include "core/Singletons.h"

enum class AdInterstitialPlacement { SkillSelectClose = 1, WaveComplete, LevelEndClose };

struct OnNoAdStageChangeEvent {};  // through the EventDispatcher

// The switch over all ads that come by themselves. Only remote values turn it on.
struct AdsInterstitialConfig : Singleton<AdsInterstitialConfig> {
    bool canShowAds = false;
};

// When, and how often, an ad may come by itself. Remote values set it.
class AdInterstitialConfig : public Singleton<AdInterstitialConfig> {
public:
    static void Load();  // when the last one was shown; once a run
    static bool CanShowAdInterstitial(AdInterstitialPlacement placement);
    static void MarkAdInterstitialShown();
    static bool AdGiftInShopShow() { return Instance().UnlockChapter != -1; }  // there are ads to be rid of
    static bool IsNoAd();                                                      // the player has taken that gift
    static void SetNoAd();

    int UnlockChapter = -1;   // the first with ads; -1: none
    int IntervalSeconds = 0;  // at least, from the end of one to the next
    bool TriggerOnSkillSelectClose = true, TriggerOnWaveComplete = true, TriggerOnLevelEndClose = true;
    int LoginDays = 1;                     // that the player must have come
    long long LastAdInterstitialTime = 0;  // Unix seconds

private:
    bool IsTriggeredBy(AdInterstitialPlacement placement) const;
    bool _loaded = false;
};
