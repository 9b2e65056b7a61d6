#pragma once
#include "base/Date.h"

// A few gems, once in 24 hours, from the second day of playing on.
struct DailyLoginGift {
    static bool IsOffered();  // not while the configuration gives gems for lost runs instead
    static Date NextTime();   // from which it can be taken
    static bool IsReady();
    static bool Claim(int gems);  // answers whether it was there to be taken
};
