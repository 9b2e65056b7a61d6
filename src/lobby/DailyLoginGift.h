#pragma once

// A few gems, once in 24 hours, from the second day of playing on.
struct DailyLoginGift {
    static bool IsOffered();      // not while the configuration gives gems for lost runs instead
    static bool HasBegun();       // it is no longer the first day
    static double SecondsLeft();  // until it can be taken
    static bool IsReady();
    static bool Claim(int gems);  // answers whether it was there to be taken
};
