#pragma once

// What the statistics tell through the EventDispatcher.

struct OnStatDataUpdateEvent {};
struct OnNewDayEvent {};  // the player is here on a day that hadn't been counted yet
