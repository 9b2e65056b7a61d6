#pragma once
#include "scene/WiredEvent.h"

// Passes the moments of the run-end screen's animation on to that screen.
class UIGameEndAnimationEvent : public Component {
public:
    static void Describe(Description& moments);
    void ShowWaveProgress() { ShowWaveProgressEvent.Raise(); }
    void ShowDamageStats() { ShowDamageStatsEvent.Raise(); }
    void ShowRewards() { ShowRewardsEvent.Raise(); }
    void ShowButtons() { ShowButtonsEvent.Raise(); }

    WiredEvent<> ShowWaveProgressEvent, ShowDamageStatsEvent, ShowRewardsEvent, ShowButtonsEvent;
};
