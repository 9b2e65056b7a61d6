#pragma once
#include "scene/SceneObject.h"

// Shows card by card what a claim of the idle board has paid.
class OfflineRewardView : public Component {
public:
    static void Describe(Description& view);
    static std::string TimeText(long long seconds);  // of a run, beside its cap: "01H:10m / 8H"

    void ShowRewards(const struct OfflineClaim& claim);

private:
    Ref<class Popup> _popup;
    Ref<class Label> _offlineTimeLeftText;
    Ref<SceneObject> _rewardHolderRectNew;
    Ref<class Signal> _rewardSFX;
};
