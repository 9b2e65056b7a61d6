#pragma once
#include "core/Singletons.h"

// The offers of the day. There are none yet.
class DailyOfferManager : public Singleton<DailyOfferManager> {
public:
    void Initialize() {}
};
