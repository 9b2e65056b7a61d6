#pragma once

// What the tasks and the seven-day event tell through the EventDispatcher.

struct OnNewbieSevenDayTaskUpdateEvent {};  // another day, or progress of a task
struct OnNewbieSevenDayBoxRewardGetEvent {};
struct OnNewbieSevenDayBoxTaskCompleteEvent {};
struct OnTaskUpdateEvent {};
struct OnTaskCompleteEvent {
    int TaskPoolId;
};
struct OnTaskRewardClaimedEvent {};
struct OnTaskRewardBoxClaimedEvent {};
