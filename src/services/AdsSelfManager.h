#pragma once
#include "core/Singletons.h"
#include "toolkit/studio/StudioHelper.h"

// What ads are offered for, as analytics knows it.
namespace AdPlacements {
constexpr const char *PlaceItem = "place_item_with_rv", *LockItem = "lock_with_rv", *ExtraBall = "extra_ball_with_rv",
                     *MultiplyReward = "win_reward_multiply";
}

// Where the game asks for ads.
class AdsSelfManager : public Singleton<AdsSelfManager> {
public:
    // Told whether it was watched to its end.
    void ShowAds(AdType type, const Callback<bool>& onDone, const std::string& placement) {
        StudioHelper::ShowAds(type, onDone, placement);
    }
};
