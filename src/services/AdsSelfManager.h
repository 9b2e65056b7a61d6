#pragma once
#include "core/Singletons.h"
#include "toolkit/studio/StudioHelper.h"

// Where the game asks for ads.
class AdsSelfManager : public Singleton<AdsSelfManager> {
public:
    // The answer, whether the ad was watched to its end, is dropped with its owner.
    void ShowAds(AdType type, Tracked* owner, std::function<void(bool isSuccess)> onDone, const std::string& placement) {
        StudioHelper::ShowAds(type, owner, std::move(onDone), placement);
    }
};
