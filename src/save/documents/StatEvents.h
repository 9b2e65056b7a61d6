#pragma once

// What the statistics tell through the EventDispatcher.

struct OnStatDataUpdateEvent {};
