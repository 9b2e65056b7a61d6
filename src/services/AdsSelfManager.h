#pragma once
#include "core/Singletons.h"
#include "services/GameEventManager.h"
#include "toolkit/studio/StudioHelper.h"

// Where the game asks for ads. Every request is answered exactly once, with whether the ad was watched to its end;
// whoever asked grants the reward. The placements are named in the GameEventManager.
class AdsSelfManager : public Singleton<AdsSelfManager> {
public:
    void ShowAds(AdType adType, const Callback<bool>& successAction, const std::string& adsPlacement);

    static inline Event<> OnNotReadyEvent;
    // The notice before an interstitial. Whoever shows it calls back when it hides; without anybody, the ad comes at
    // once.
    static inline Event<const Callback<>&> OnAdBreakEvent;

private:
    void Request(AdType adType, const Callback<bool>& successAction, const std::string& adsPlacement);
    static void Count(AdType adType);

    bool _isAdBreak = false;
};
