#include "battle/run/UIGameEndAnimationEvent.h"

void UIGameEndAnimationEvent::Describe(Description& moments) {
    moments.Fields<&UIGameEndAnimationEvent::ShowWaveProgressEvent, &UIGameEndAnimationEvent::ShowDamageStatsEvent,
                   &UIGameEndAnimationEvent::ShowRewardsEvent, &UIGameEndAnimationEvent::ShowButtonsEvent>();
    moments.Operations<&UIGameEndAnimationEvent::ShowWaveProgress, &UIGameEndAnimationEvent::ShowDamageStats,
                       &UIGameEndAnimationEvent::ShowRewards, &UIGameEndAnimationEvent::ShowButtons>();
}
