#pragma once

// What the statistics tell through the EventDispatcher.

enum class StatEnum;

struct OnStatCountEvent {
    StatEnum stat;
    float amount;  // that it gains; a battle's counts come at its end
};
struct OnStatDataUpdateEvent {};
struct OnNewDayEvent {};  // the player is here on a day that hadn't been counted yet
