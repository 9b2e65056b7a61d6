#pragma once
#include "core/Singletons.h"
#include "toolkit/studio/StudioHelper.h"

// Where the game asks for ads.
class AdsSelfManager : public Singleton<AdsSelfManager> {
public:
    void ShowAds(AdType type, const Callback<bool>& onDone, const std::string& placement) { StudioHelper::ShowAds(type, onDone, placement); }    // told whether it was watched to its end
};
